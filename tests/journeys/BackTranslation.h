#pragma once
#include <string>
#include <vector>

// Returns the English texts that `shown` may be a translation of, with the values of their placeholders filled in. The
// last one is `shown` itself, with English numbers.
// `language` is a name as in content/texts, which is read from the current folder.
std::vector<std::string> EnglishOf(const std::string& shown, const std::string& language);
