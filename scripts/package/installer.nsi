; The installer for one Windows user. It asks nothing, and needs no rights that the user hasn't got.
; Given by the build: VERSION, PROGRAM (the folder with the program), ICON and OUTPUT.

Target x86-unicode
SetCompressor /SOLID lzma
RequestExecutionLevel user
AllowSkipFiles off
ManifestDPIAware true

!include LogicLib.nsh
!include FileFunc.nsh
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
; Virus scanners and companies that look into https traffic have their certificate only in Windows' own list. Whom the
; feed may come from isn't at stake: its signature tells.
!define ARGUMENTS '--use-system-ca "${APP}\dist\main\index.js"'
!define START '"${APP}\Kestrune.exe" ${ARGUMENTS}'
!define SHORTCUT "$SMPROGRAMS\Kestrune.lnk"
!define LISTED "Software\Microsoft\Windows\CurrentVersion\Uninstall\Kestrune"

; Closes a running copy as its user would, so that a note being typed is kept, and moves the program aside.
!macro MoveProgramAside
  RMDir /r "$INSTDIR\old"
  ${If} ${FileExists} "${APP}\Kestrune.exe"
    ExecWait '${START} --end'
  ${EndIf}
  StrCpy $1 0
  ${While} ${FileExists} "${APP}\*.*"
    ClearErrors
    ; Windows lets nobody write to a program that runs.
    FileOpen $0 "${APP}\Kestrune.exe" a
    ${IfNot} ${Errors}
      FileClose $0
      Rename "${APP}" "$INSTDIR\old"
    ${EndIf}
    ${If} ${FileExists} "${APP}\*.*"
      IntOp $1 $1 + 1
      ${If} $1 > 40
        StrCpy $1 0
        MessageBox MB_RETRYCANCEL|MB_ICONEXCLAMATION "Kestrune is still open. Close it, and try again." /SD IDCANCEL IDRETRY +2
        Abort
      ${EndIf}
      Sleep 250
    ${EndIf}
  ${EndWhile}
!macroend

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

Section
  ; Beside the old program first: a full disk leaves that one as it is.
  RMDir /r "$INSTDIR\new"
  SetOutPath "$INSTDIR\new"
  File /r "${PROGRAM}\*"
  ; A program started from here must not hold the folder.
  SetOutPath "$PROFILE"

  !insertmacro MoveProgramAside
  ClearErrors
  Rename "$INSTDIR\new" "${APP}"
  ${If} ${Errors}
    Rename "$INSTDIR\old" "${APP}"
    Abort
  ${EndIf}
  RMDir /r "$INSTDIR\old"

  CreateShortcut "${SHORTCUT}" "${APP}\Kestrune.exe" '${ARGUMENTS}'
  WriteUninstaller "$INSTDIR\Uninstall.exe"
  ${GetSize} "$INSTDIR" "/S=0K" $0 $1 $2
  WriteRegStr HKCU "${LISTED}" DisplayName "Kestrune"
  WriteRegStr HKCU "${LISTED}" DisplayVersion "${VERSION}"
  WriteRegStr HKCU "${LISTED}" DisplayIcon "${APP}\Kestrune.exe"
  WriteRegStr HKCU "${LISTED}" Publisher "Kestrune"
  WriteRegStr HKCU "${LISTED}" UninstallString '"$INSTDIR\Uninstall.exe"'
  WriteRegStr HKCU "${LISTED}" QuietUninstallString '"$INSTDIR\Uninstall.exe" /S'
  WriteRegDWORD HKCU "${LISTED}" EstimatedSize $0
  WriteRegDWORD HKCU "${LISTED}" NoModify 1
  WriteRegDWORD HKCU "${LISTED}" NoRepair 1

  Exec '${START}'
SectionEnd

; An update has closed the program before: whatever went wrong, the trader gets it back.
Function .onInstFailed
  SetOutPath "$PROFILE"
  RMDir /r "$INSTDIR\new"
  Exec '${START}'
FunctionEnd

Section un.install
  !insertmacro MoveProgramAside
  RMDir /r "$INSTDIR\old"
  RMDir /r "$INSTDIR\new"
  Delete "$INSTDIR\Uninstall.exe"
  RMDir "$INSTDIR"
  Delete "${SHORTCUT}"
  DeleteRegKey HKCU "${LISTED}"
SectionEnd
