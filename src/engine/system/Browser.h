#pragma once
#include <functional>
#include <string>

namespace engine {
// Opens an http or https URL in the user's browser, never through a shell. Without a window nothing opens.
// `failed` runs inside the call for any other URL and where xdg-open is missing, and in a later frame when xdg-open
// ends with an error.
void OpenInBrowser(const std::string& url, std::function<void()> failed);
} // namespace engine
