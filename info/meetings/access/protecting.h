#pragma once

class CUserManager;
class TWindow;
class TreeFolder;

enum class Protection
{
    NoNewPassword,
    NewPassword
};

// Lets the person set or remove the password of a folder, and lock or unlock its files.
Protection ProtectFolder(CUserManager& users, TWindow* parent, const TreeFolder& folder);
