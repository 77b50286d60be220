#pragma once
#include "builder/content/FileMap.h"

namespace builder {
class Draft;

// Returns the files of the folder pages/, and each web page once more for every translation. A page names its texts by
// their tags, such as "{Server.Page.Forum}".
FileMap PageFiles(const Draft& draft);

// Returns the name of a page's translation, such as "pages/Forum.de.html" for "pages/Forum.html".
std::string TranslatedPage(std::string page, const std::string& language);
} // namespace builder
