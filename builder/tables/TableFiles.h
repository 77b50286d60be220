#pragma once
#include "builder/content/FileMap.h"

#include <string>

struct SecureKey;

namespace builder {
class Draft;
struct ContentOptions;

// Returns the encrypted form of a table file: a zip archive whose only entry is the row stream, under AES.
std::string EncryptTableFile(const std::string& stream, const SecureKey& key);

// Returns the packs of tables, texts and prohibited words, and their hash lists, by file name.
// Throws ContentError for a row that doesn't fit its record.
FileMap TableFiles(const Draft& draft, const ContentOptions& options);
} // namespace builder
