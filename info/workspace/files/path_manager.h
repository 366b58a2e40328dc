#pragma once

// Where a meeting lies: drive, data root, user, meeting and sub-meeting, each a level of folders. An empty name is a
// level that is not set. Names compare without letter case.

#include <string>
#include <string_view>

class CPathManager
{
public:
    enum class Kind
    {
        Folder,
        Drive // a bare drive ("C", "C:", "C:\") stands for its data root
    };

    CPathManager();
    explicit CPathManager(std::string_view path, Kind kind = Kind::Folder);
    CPathManager(const CPathManager&) = default;
    CPathManager& operator=(const CPathManager&) = default;
    virtual ~CPathManager() = default;

    // Takes "C:\ZT5XDATA\ANNA\BUDGET.CON\NORTH" apart, or the beginning of it. Another shape: false, and all stays.
    bool SetPath(std::string_view path, Kind kind = Kind::Folder);
    void Init(bool alsoDataRoot = false); // clears all levels
    void Copy(const CPathManager& other);

    const std::string& GetDrive() const;   // "C:"; without one the current drive, which it then keeps
    void SetDrive(std::string_view drive); // a letter is enough
    const std::string& GetDataRootPath() const { return DataRoot; } // the name of that folder
    void SetDataRootPath(std::string_view name);
    bool SetDataPath(std::string_view path); // drive and data root from a full path

    // A name that no folder may have clears the level and answers false: whoever goes on would act on the folder
    // above. An empty name does the same.
    bool SetUserName(std::string_view name);
    bool SetMasterName(std::string_view name, bool master = false); // with `master`, ".CON" is added
    bool SetSubMeetingName(std::string_view name);
    const std::string& GetUserName() const { return User; }
    const std::string& GetMasterName() const { return Meeting; } // of any meeting; a master meeting's ends in ".CON"
    const std::string& GetSubMeetingName() const { return SubMeeting; }
    std::string GetShortMtgName() const; // without ".CON"

    // The folder of a level; empty when it or one above is not set.
    std::string GetDataPath(bool backslash = false) const;
    std::string GetUserPath(bool backslash = false) const;
    std::string GetMasterPath(bool backslash = false) const;
    std::string GetSubMeetingPath(bool backslash = false) const;
    std::string GetPath(bool backslash = false) const; // of the deepest level that is set
    std::string UserTemplatePath(bool backslash = false) const;
    std::string MasterTemplatePath(bool backslash = false) const;

    bool IsConsolidated() const; // the meeting is a master meeting
    bool InSubMeeting() const { return IsConsolidated() && !SubMeeting.empty(); }
    bool IsValidMaster() const; // its folder exists
    bool IsValidSubMeeting() const;

    bool UsesSameDrive(const CPathManager& other) const;
    bool UsesSameUserName(const CPathManager& other) const;
    bool UsesSameMasterName(const CPathManager& other) const;
    bool UsesSameSubMeetingName(const CPathManager& other) const;

    // Make that folder the current one.
    bool ChangeToDataPath() const;
    bool ChangeToUserPath() const;
    bool ChangeToMasterPath() const;
    bool ChangeToPath() const;

private:
    mutable std::string Drive;
    std::string DataRoot, User, Meeting, SubMeeting;
};
