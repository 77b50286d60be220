#pragma once
#include <stdexcept>
#include <string>

// Keeps a folder of data for this process. Accounts, settings and downloads are read once and written whole, so a
// second process on the same folder would undo what the first has stored.
class DataFolder {
public:
    // Why the program can't use a folder, in words for the player.
    struct Unusable : std::runtime_error {
        using runtime_error::runtime_error;
    };

    // Creates the folder if needed, for this user alone. Throws Unusable when it can't be written, or when another
    // process keeps it.
    explicit DataFolder(const std::string& path);

    DataFolder(const DataFolder&) = delete;
    ~DataFolder();

private:
    int m_lock = -1;
};
