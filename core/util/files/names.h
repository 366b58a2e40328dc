#pragma once
// The names of the system's own folders and files, and the masks that find them.

#include <array>
#include <span>
#include <string_view>

// Device names of old machines: no file may take one, or it could not go back there.
inline constexpr std::array<std::string_view, 11> _OpSys_names = {"CON",  "AUX",  "COM1", "COM2", "COM3", "COM4",
                                                                  "LPT1", "LPT2", "LPT3", "PRN",  "NUL"};

// Names that a user, a meeting or a sub-meeting may not have.
inline constexpr std::array<std::string_view, 18> _reserved_names = {
    "ZT5XDATA", "MANAGER",  "TEMPLATE", "BACKUP",  "NEWMTG",  "NEWMST.CON", "NEWSUB",  "COPYSUB",     "ZT5XWIN",
    "SYSTEM",   "ZT4XDATA", "TURBOSET", "ZT4XDOS", "SUPPORT", "CON",        "CONVERT", "CONVERTDATA", "CONVERTWIN"};
// The system's own folders are the first of them.
inline constexpr std::span<const std::string_view> _SysDir(_reserved_names.data(), 11);

// What the names of files, of variables and of templates may not contain.
inline constexpr std::string_view _NameChars = ":*?\"<>|~/\\";
inline constexpr std::string_view _VarstrChars = "@";
inline constexpr std::string_view _TemplateChars = "@";

// Folders
inline constexpr std::string_view _TempDir = "ZT5XTEMP";
inline constexpr std::string_view _DocDirectory = "DOC\\";
inline constexpr std::string_view _HlpDirectory = "HELP\\";
inline constexpr std::string_view _ConsSubMtg = "AUTO_CON";
inline constexpr std::string_view _MasterExt = ".CON"; // of the folder of a master meeting

// Files of the system
inline constexpr std::string_view _ZTMruPath = "\\ZT5XDATA\\ZTMRU.INI";
inline constexpr std::string_view _SysIni = "CRVSYS.INI";
inline constexpr std::string_view _UsrIni = "CRVUSR.INI";
inline constexpr std::string_view _MtgIni = "CRVMTG.INI";
inline constexpr std::string_view _DBFile = "ZTMTG.DB";
inline constexpr std::string_view _TechSupportFile = "TECHSUPT";
inline constexpr std::string_view _ReleaseNoteFile = "README";

// Files of a meeting, without their extension
inline constexpr std::string_view _MtgPalfile = "PALETTE";
inline constexpr std::string_view _MtgKeyfile = "KEYPADS";
inline constexpr std::string_view _MtgShwfile = "SHOWMODE";
inline constexpr std::string_view _MtgLabelfile = "DSPLABEL";
inline constexpr std::string_view _RptLabelfile = "RPTLABEL";
inline constexpr std::string_view _MtgVarfile = "VARIABLE";
inline constexpr std::string_view _ClrClsfile = "CRVCOLOR";
inline constexpr std::string_view _FntClsfile = "CRVFONT";
inline constexpr std::string_view _SndClsfile = "CRVSOUND";
inline constexpr std::string_view _ChoiceFile = "TEMPLATE";
inline constexpr std::string_view _AutoFile = "DEFAULT";
inline constexpr std::string_view _AutoPar = "AUTO_0";
inline constexpr std::string_view _ConsPar = "CON_0";

// Extensions
inline constexpr std::string_view _TextFileExt = ".TXT";
inline constexpr std::string_view _CmdFileExt = ".CFG";
inline constexpr std::string_view _ConsLogExt = ".CNL";
inline constexpr std::string_view _MtgBehExt = ".WMB";
inline constexpr std::string_view _PalExt = ".CLR";
inline constexpr std::string_view _DefExt = ".DEF";
inline constexpr std::string_view _MtgNoteExt = ".DOC";
inline constexpr std::string_view _MtgDspTplExt = ".TDS";
inline constexpr std::string_view _MtgRptTplExt = ".TRS";
inline constexpr std::string_view _MtgPrnSettingTplExt = ".TPS";
inline constexpr std::string_view _AgnTpcExt = ".TAT";
inline constexpr std::string_view _DspBakExt = "DAK";
inline constexpr std::string_view _VoteBakExt = "VAK";

// Masks of whole names
inline constexpr std::string_view _AllFile = "*.*";
inline constexpr std::string_view _WintoolMask = "*.W?M";
inline constexpr std::string_view _ConsLogFile = "*.CNL";
inline constexpr std::string_view _PalFile = "*.CLR";
inline constexpr std::string_view _DefFile = "*.DEF";
inline constexpr std::string_view _MtgNoteFile = "*.DOC";
inline constexpr std::string_view _UsrCmpFile = "*.USC", _UsrBakFile = "*.USB", _UsrTplFile = "*.UST";
inline constexpr std::string_view _MstCmpFile = "*.MSC", _MstBakFile = "*.MSB", _MstTplFile = "*.MST";
inline constexpr std::string_view _MtgCmpFile = "*.MTC", _MtgBakFile = "*.MTB", _MtgTplFile = "*.MTT";
inline constexpr std::string_view _SubCmpFile = "*.SMC", _SubBakFile = "*.SMB", _SubTplFile = "*.SMT";

// Masks of extensions alone, divided by "|"
inline constexpr std::string_view _WintoolExt = "W?M";
inline constexpr std::string_view _PollExtMask = "P??";
inline constexpr std::string_view _ReportExtMask = "S??";
inline constexpr std::string_view _DesignMask = "W??";
inline constexpr std::string_view _DataMask = "P??|S??";
inline constexpr std::string_view _SaveDataMask = "P??|S??|WP?";
inline constexpr std::string_view _DefaultsMask = "INI";
inline constexpr std::string_view _PalMask = "CLR";
inline constexpr std::string_view _DefMask = "DEF";
inline constexpr std::string_view _MtgNoteMask = "DOC";
inline constexpr std::string_view _MtgDspTplMask = "TDS";
inline constexpr std::string_view _AgnTpcMask = "TAT";

// Texts that files or several windows share
inline constexpr std::string_view _Yes = "YES", _No = "NO", _None = "None";
inline constexpr std::string_view _ParentDir = "[..]";
inline constexpr std::string_view _LogicalGrp = " (Logical)"; // ends the name of a logical group
inline constexpr std::string_view _MstAppend = " (Master)";
inline constexpr std::string_view _anonymousStr = "Anonymous%d";
inline constexpr std::string_view _consParPrefix = "Sub%d - ";
inline constexpr std::string_view _RtfNewLineStr = "\\par ";
inline constexpr std::string_view _DummyTxt = "BAK&";
