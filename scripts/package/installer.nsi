; The installer for one Windows user. It asks nothing, and needs no rights that the user hasn't got.
; Given by the build: VERSION, PROGRAM (the folder with the program), ICON, OUTPUT and APP_ID.

Target x86-unicode
SetCompressor /SOLID lzma
RequestExecutionLevel user
AllowSkipFiles off
ManifestDPIAware true

!include LogicLib.nsh
!include FileFunc.nsh
!include Win\COM.nsh
!include Win\Propkey.nsh
!define MUI_ICON "${ICON}"
!define MUI_UNICON "${ICON}"
!define MUI_UNCONFIRMPAGE_TEXT_TOP "Kestrune will be removed from this PC. Your journal stays where it is, in $APPDATA\Kestrune."
!include MUI2.nsh

Name "Kestrune"
OutFile "${OUTPUT}"
AutoCloseWindow true
ShowInstDetails nevershow
ShowUninstDetails nevershow
BrandingText "Kestrune ${VERSION}"
VIProductVersion "${VERSION}.0"
VIAddVersionKey ProductName "Kestrune"
VIAddVersionKey ProductVersion "${VERSION}"
VIAddVersionKey FileVersion "${VERSION}"
VIAddVersionKey FileDescription "Kestrune Setup"
VIAddVersionKey CompanyName "Kestrune"
VIAddVersionKey LegalCopyright ""

!insertmacro MUI_PAGE_INSTFILES
!insertmacro MUI_UNPAGE_CONFIRM
!insertmacro MUI_UNPAGE_INSTFILES
!insertmacro MUI_LANGUAGE English

!define APP "$INSTDIR\program"
; The program before, until the window of the next one has opened. Without its program file it is a leftover.
!define OLD "$INSTDIR\old"
!define NEW "$INSTDIR\new"
; What is still being written, or no longer needed.
!define LOOSE "$INSTDIR\loose"
; Virus scanners and companies that look into https traffic have their certificate only in Windows' own list. Whom the
; feed may come from isn't at stake: its signature tells.
!define ARGUMENTS '--use-system-ca "${APP}\dist\main\index.js"'
!define START '"${APP}\Kestrune.exe" ${ARGUMENTS}'
!define START_OLD '"${OLD}\Kestrune.exe" --use-system-ca "${OLD}\dist\main\index.js"'
!define SHORTCUT "$SMPROGRAMS\Kestrune.lnk"
!define LISTED "Software\Microsoft\Windows\CurrentVersion\Uninstall\Kestrune"

!define HELD "Kestrune is still open, or another program, such as a virus scanner, uses its files. Close it or wait a moment, then try again."

; Does a step again and again until nothing stands in its way any more; after half a minute it asks the trader.
!macro Insist STEP
  StrCpy $1 0
  ${Do}
    ClearErrors
    ${STEP}
    ${IfNot} ${Errors}
      ${ExitDo}
    ${EndIf}
    IntOp $1 $1 + 1
    ${If} $1 > 120
      StrCpy $1 0
      ${If} ${Silent}
        StrCpy $Problem "${HELD}"
      ${EndIf}
      MessageBox MB_RETRYCANCEL|MB_ICONEXCLAMATION "${HELD}" /SD IDCANCEL IDRETRY +2
      ${GIVE_UP}
    ${EndIf}
    Sleep 250
  ${Loop}
!macroend

; Windows lets nobody write to a program that runs.
!macro NeedClosed FOLDER
  ${If} ${FileExists} "${FOLDER}\Kestrune.exe"
    FileOpen $0 "${FOLDER}\Kestrune.exe" a
    FileClose $0
  ${EndIf}
!macroend

; Closes a running copy as its user would, so that a note being typed is kept.
!macro CloseProgram
  ${If} ${FileExists} "${OLD}\Kestrune.exe"
    ExecWait '${START_OLD} --end'
  ${ElseIf} ${FileExists} "${APP}\Kestrune.exe"
    ExecWait '${START} --end'
  ${EndIf}
  !insertmacro Insist '!insertmacro NeedClosed "${OLD}"'
  !insertmacro Insist '!insertmacro NeedClosed "${APP}"'
!macroend

; Gives the program's place to the folder IN, and moves the program itself to OUT. When only half of that works, the
; program is back at once: its place stays empty for no longer than a moment.
!macro Exchange IN OUT
  ${If} ${FileExists} "${APP}\*.*"
    RMDir /r "${OUT}"
    Rename "${APP}" "${OUT}"
  ${EndIf}
  ClearErrors
  ; It fails as well when the program is still there.
  Rename "${IN}" "${APP}"
  ${If} ${Errors}
    Rename "${OUT}" "${APP}"
    SetErrors
  ${EndIf}
!macroend

; Gives the shortcut the ID of the program's window: pinned to the task bar, it would stand there beside that one.
!macro NameShortcut
  System::Call 'shell32::SHGetPropertyStoreFromParsingName(w "${SHORTCUT}", p 0, i 2, g "${IID_IPropertyStore}", *p .r1) i .r0'
  ${If} $0 = 0
    System::Call '*${SYSSTRUCT_PROPERTYKEY}(${PKEY_AppUserModel_ID}) p .r2'
    System::Call '*(&i2 ${VT_LPWSTR}, &i6 0, w "${APP_ID}", p 0) p .r3'
    ${IPropertyStore::SetValue} $1 '(r2, r3)'
    ${IPropertyStore::Commit} $1 ""
    ${IUnknown::Release} $1 ""
  ${EndIf}
!macroend

; Why the new version isn't installed; empty when the trader knows it already.
Var Problem
!define GIVE_UP "Call GiveUp"

; The trader has the program before, which tells why and writes it into its log.
Function GiveUp
  SetOutPath "$PROFILE"
  RMDir /r "${LOOSE}"
  RMDir /r "${NEW}"
  StrCpy $0 ""
  ${If} $Problem != ""
    StrCpy $0 '--tell "Kestrune ${VERSION} is not installed: the version before goes on, with your journal as it was. $Problem"'
  ${EndIf}
  ${If} ${FileExists} "${OLD}\Kestrune.exe"
    Exec '${START_OLD} $0'
  ${Else}
    Exec '${START} $0'
  ${EndIf}
  SetErrorLevel 2
  Quit
FunctionEnd

Function .onInit
  ; No other folder can be chosen: what lies in this one is replaced and removed.
  StrCpy $INSTDIR "$LOCALAPPDATA\Programs\Kestrune"
  ; A second double-click starts no second installation.
  System::Call 'kernel32::CreateMutex(p 0, i 0, t "KestruneSetup") ?e'
  Pop $0
  ${If} $0 <> 0
    Abort
  ${EndIf}
FunctionEnd

; Files that can't be written end the installation by themselves.
Function .onInstFailed
  StrCpy $Problem "Its files couldn't be written. Is the drive full?"
  Call GiveUp
FunctionEnd

Section
  ; Beside the old program first: a full disk leaves that one as it is.
  RMDir /r "${LOOSE}"
  RMDir /r "${NEW}"
  SetOutPath "${LOOSE}"
  File /r "${PROGRAM}\*"
  ; A program started from here must not hold the folder.
  SetOutPath "$PROFILE"
  ; Windows moves no folder in which a virus scanner still reads. The trader can go on working until that is over.
  !insertmacro Insist 'Rename "${LOOSE}" "${NEW}"'

  !insertmacro CloseProgram
  ; An earlier installation was cut off before the window of its program had opened.
  ${If} ${FileExists} "${OLD}\Kestrune.exe"
    !insertmacro Insist '!insertmacro Exchange "${OLD}" "${LOOSE}"'
  ${EndIf}
  !insertmacro Insist '!insertmacro Exchange "${NEW}" "${OLD}"'

  ${If} ${FileExists} "${OLD}\Kestrune.exe"
    ; It stays so when the program can't even be started.
    StrCpy $0 1
    ExecWait '${START} --try' $0
    ${If} $0 <> 0
      !insertmacro Insist '!insertmacro Exchange "${OLD}" "${LOOSE}"'
      ; As main/platform/startError.ts numbers them.
      ${Select} $0
        ${Case} 20
          StrCpy $Problem "The drive is full. Make room, then try again."
        ${Case} 21
          StrCpy $Problem "Another program is using your journal. Close that program, then try again."
        ${Case} 22
          StrCpy $Problem "The new one needs a newer browser. Update Edge or Chrome, then try again."
        ${Default}
          StrCpy $Problem "The new one doesn't start on this PC."
      ${EndSelect}
      Call GiveUp
    ${EndIf}
  ${Else}
    Exec '${START}'
  ${EndIf}

  RMDir /r "${LOOSE}"
  CreateShortcut "${SHORTCUT}" "${APP}\Kestrune.exe" '${ARGUMENTS}'
  !insertmacro NameShortcut
  WriteUninstaller "$INSTDIR\Uninstall.exe"
  ${GetSize} "${APP}" "/S=0K" $0 $1 $2
  WriteRegStr HKCU "${LISTED}" DisplayName "Kestrune"
  WriteRegStr HKCU "${LISTED}" DisplayVersion "${VERSION}"
  WriteRegStr HKCU "${LISTED}" DisplayIcon "${APP}\Kestrune.exe"
  WriteRegStr HKCU "${LISTED}" Publisher "Kestrune"
  WriteRegStr HKCU "${LISTED}" UninstallString '"$INSTDIR\Uninstall.exe"'
  WriteRegStr HKCU "${LISTED}" QuietUninstallString '"$INSTDIR\Uninstall.exe" /S'
  WriteRegDWORD HKCU "${LISTED}" EstimatedSize $0
  WriteRegDWORD HKCU "${LISTED}" NoModify 1
  WriteRegDWORD HKCU "${LISTED}" NoRepair 1
SectionEnd

!define /redef GIVE_UP "Abort"

Section un.install
  !insertmacro CloseProgram
  RMDir /r "${APP}"
  RMDir /r "${OLD}"
  RMDir /r "${NEW}"
  RMDir /r "${LOOSE}"
  Delete "$INSTDIR\Uninstall.exe"
  RMDir "$INSTDIR"
  Delete "${SHORTCUT}"
  DeleteRegKey HKCU "${LISTED}"
SectionEnd
