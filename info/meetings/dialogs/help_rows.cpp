// Which help topic belongs to which control, and to which dialog or page as a whole, in each family of windows.

#include "info/meetings/dialogs/user_dialog_bases.h"

std::span<const THelpContext> ZTUserSheet::HelpRows() const
{
    // clang-format off
    static constexpr THelpContext rows[] = {
        {6100000, 0, 1956}, // Choosing a meeting
        {6200000, 0, 1953}, // A user
        {6300000, 0, 1954}, // A meeting
        {6400000, 0, 1955}, // A sub-meeting
        {6600000, 0, 2006}, // A master meeting
        {6660000, 0, 1988}, // Consolidation
        {6650000, 0, 1989}, // Consolidation: which votes
        {6670000, 0, 1990}, // Consolidation: the log
        {6700000, 0, 1997}, // Start-up
    };
    // clang-format on
    return rows;
}

std::span<const THelpContext> ZTUserPage::HelpRows() const
{
    // clang-format off
    static constexpr THelpContext rows[] = {
        {6100001, 0, 6508}, {6100001, 0, 6546}, // Drive
        {6100002, 0, 6509}, // User
        {6100003, 0, 6510}, // Meeting
        {6100004, 0, 6511}, // Sub-meeting
        {6100010, 0, 3332}, {6100010, 0, 3335}, {6100010, 0, 3338}, // New
        {6199022, 0, 3005}, {6199022, 0, 3333}, {6199022, 0, 3336}, // Notes
        {6199022, 0, 3339}, {6199022, 0, 6512}, {6199022, 0, 6522},
        {6199022, 0, 6532},
        {6100011, 0, 3334}, {6100011, 0, 3337}, {6100011, 0, 3340}, // More
        {6100012, 0, 6539}, // Work in the master meeting itself
        {6100013, 0, 6540}, // Work in a sub-meeting
        {6100014, 0, 6638}, {6100014, 0, 6639}, {6100014, 0, 6640}, // State
        {6199901, 0, 6520}, {6199901, 0, 6531}, {6199901, 0, 6538}, // Go back to the first page
        {6199901, 0, 6729},
        {6200001, 0, 6513}, {6200001, 0, 6523}, {6200001, 0, 6533}, // Delete
        {6200002, 0, 6514}, {6200002, 0, 6524}, {6200002, 0, 6534}, // Rename
        {6200003, 0, 6515}, {6200003, 0, 6525}, {6200003, 0, 6535}, // Save a copy, template or backup
        {6200004, 0, 6517}, {6200004, 0, 6527}, {6200004, 0, 6537}, // Protect with a password
        {6200005, 0, 6518}, // Share templates
        {6200006, 0, 6519}, {6200006, 0, 6530}, // Set what opens at the start
        {6200007, 0, 6521}, // Give the user own models
        {6200008, 0, 6541}, // List the model folders
        {6200009, 0, 6648}, {6200009, 0, 6649}, {6200009, 0, 6650}, // Archived, files locked, password
        {6200009, 0, 6653}, {6200009, 0, 6654}, {6200009, 0, 6516},
        {6200009, 0, 6526}, {6200009, 0, 6536},
        {6300001, 0, 6637}, {6300001, 0, 6641}, {6300001, 0, 6642}, // About this meeting
        {6300001, 0, 6643}, {6300001, 0, 6644}, {6300001, 0, 6647},
        {6600001, 0, 6528}, // Consolidate the sub-meetings
        {6600002, 0, 6529}, {6600002, 0, 6651}, {6600002, 0, 6652}, // Show the log of the consolidation
        {6660001, 0, 6688}, // Sub-meetings
        {6650001, 0, 6684}, {6650001, 0, 6685}, {6650001, 0, 6686}, // Questions, lists, groups
        {6650002, 0, 6696}, // Only the newest votes
        {6650003, 0, 6679}, {6650003, 0, 6680}, {6650003, 0, 6681}, // Leave out participants
        {6650003, 0, 6682},
        {6650004, 0, 6710}, {6650004, 0, 6712}, // Put the result into
        {6670001, 0, 6689}, {6670001, 0, 6690}, {6670001, 0, 6691}, // Write down what was done
        {6670002, 0, 6692}, // Ask before consolidation begins
        {6670003, 0, 6693}, // Show the log afterwards
        {6700001, 0, 6726}, // The user that the program starts with
        {6700002, 0, 6728}, // The folders of sounds and pictures
        {6700003, 0, 6730}, // Access codes
        {6700004, 0, 6741}, // Spelling dictionaries
        {8900000, 0, 6548}, {8900000, 0, 6549}, {8900000, 0, 6731}, // Frames and labels
    };
    // clang-format on
    return rows;
}

std::span<const THelpContext> ZTUserDlg::HelpRows() const
{
    // clang-format off
    static constexpr THelpContext rows[] = {
        {6100100, 0, 1957}, // Setting up a drive
        {6113000, 0, 1975}, {6113000, 0, 1999}, {6113000, 0, 2000}, // Copying a folder
        {6113000, 0, 2001},
        {6240000, 0, 1958}, // The start-up of a user
        {6250000, 0, 1976}, // A user's own models
        {6340000, 0, 1959}, {6340000, 0, 2004}, {6340000, 0, 2005}, // The start-up of a meeting
        {6710000, 0, 1960}, // The user at the start
        {6720000, 0, 2007}, // Folders of sounds and pictures
        {6910000, 0, 1980}, // Something cannot be done
        {6920000, 0, 1982}, // Before a folder is changed
        {6930000, 0, 1981}, // A question about a folder
        {6940000, 0, 1888}, {6940000, 0, 1889}, {6940000, 0, 1890}, // Access levels
        {6950000, 0, 1985}, {6950000, 0, 1986}, {6950000, 0, 1987}, // Passwords
        {6100101, 0, 6542}, // Begin with empty models
        {6111001, 0, 6508}, // Drive
        {6111006, 0, 6509}, {6111006, 0, 6638}, {6111006, 0, 6643}, // User
        {6111007, 0, 6510}, {6111007, 0, 6639}, // Meeting
        {6113001, 0, 6511}, {6113001, 0, 6640}, // Sub-meeting
        {6240001, 0, 6736}, // Ask for the meeting
        {6240002, 0, 6737}, // Open the meeting that was used last
        {6250001, 0, 6677}, // Meetings
        {6250002, 0, 6676}, // Master meetings
        {6250003, 0, 6675}, // Sub-meetings
        {6340010, 0, 6602}, // Open nothing
        {6340012, 0, 6604}, // Open what was used last
        {6340013, 0, 6605}, // Open a tool
        {6340014, 0, 6606}, // Open a tool with a file
        {6340015, 0, 6607}, {6340015, 0, 6593}, // Tool
        {6340016, 0, 6608}, {6340016, 0, 6641}, // File
        {6710001, 0, 6599}, // Ask who is working
        {6710002, 0, 6600}, // Go on with the last user
        {6710003, 0, 6601}, // Always begin with this user
        {6720001, 0, 6733}, // Where to look for
        {6720002, 0, 6735}, {6720002, 0, 3026}, // Folder
        {6940001, 0, 7322}, // Level
        {6940002, 0, 7320}, {6940002, 0, 7321}, // Code
        {6940003, 0, 7317}, {6940003, 0, 7318}, {6940003, 0, 7319}, // The codes
        {6950001, 0, 6667}, {6950001, 0, 6668}, // Password
        {6950002, 0, 6671}, // Lock the files
        {6950003, 0, 6669}, // Remove the password
        {8900000, 0, 6547}, {8900000, 0, 6548}, // Frames and labels
    };
    // clang-format on
    return rows;
}

std::span<const THelpContext> ZTUserInputDlg::HelpRows() const
{
    // clang-format off
    static constexpr THelpContext rows[] = {
        {6110000, 0, 1963}, // A new user
        {6120000, 0, 1965}, // A new meeting
        {6130000, 0, 1967}, // A new sub-meeting
        {6111000, 0, 1969}, // A user from a template
        {6121000, 0, 1970}, // A meeting from a template
        {6131000, 0, 1971}, // A sub-meeting from a template
        {6112000, 0, 1972}, // Restoring a user
        {6122000, 0, 1973}, // Restoring a meeting
        {6132000, 0, 1974}, // Restoring a sub-meeting
        {6210000, 0, 1964}, // Saving a user
        {6220000, 0, 1978}, // Renaming
        {6230000, 0, 1977}, // Sharing templates
        {6310000, 0, 1966}, {6310000, 0, 2003}, // Saving a meeting
        {6410000, 0, 1968}, // Saving a sub-meeting
        {6199022, 0, 3005}, // Notes
        {6119001, 0, 6723}, {6119001, 0, 6545}, // Name
        {6119002, 0, 6569}, // Empty
        {6119003, 0, 6570}, // A template
        {6119004, 0, 6571}, // A backup
        {6119005, 0, 6572}, // A copy
        {6120001, 0, 6558}, // A master meeting
        {6111001, 0, 6508}, // Drive
        {6111002, 0, 6714}, {6111002, 0, 6715}, {6111002, 0, 6641}, // Template or backup
        {6111003, 0, 6660}, {6111003, 0, 6719}, // Make the new folder from it
        {6111004, 0, 6659}, {6111004, 0, 6720}, // Rename it
        {6111005, 0, 6658}, {6111005, 0, 6721}, // Delete it
        {6111006, 0, 6716}, {6111006, 0, 6509}, {6111006, 0, 6638}, // User
        {6111007, 0, 6717}, {6111007, 0, 6510}, {6111007, 0, 6639}, // Meeting
        {6111008, 0, 3026}, {6111008, 0, 6655}, // Look elsewhere
        {6230010, 0, 6698}, // Nothing
        {6230011, 0, 6699}, // Use them
        {6230012, 0, 6700}, // Use them, and add more
        {6230013, 0, 6701}, // Use, add and rename them
        {6230014, 0, 6702}, // Use, add, rename and delete them
        {6310001, 0, 6576}, {6310001, 0, 6718}, {6310001, 0, 6579}, // A copy
        {6310002, 0, 6709}, // A copy as a master meeting
        {6310003, 0, 6575}, // A template
        {6310004, 0, 6574}, // A backup
        {6310005, 0, 6573}, // Merge it into another meeting
        {6310010, 0, 6559}, // Questions, lists, rosters and the like
        {6310011, 0, 6561}, // Votes
        {6310012, 0, 6563}, // Templates
        {6310013, 0, 6560}, // Sub-meetings
        {6310014, 0, 6562}, // Votes kept apart
        {6410001, 0, 6578}, // The model for new sub-meetings
        {8900000, 0, 6565}, {8900000, 0, 6577}, {8900000, 0, 6697}, // Frames and labels
        {8216891, 0, 4090}, // Name
    };
    // clang-format on
    return rows;
}
