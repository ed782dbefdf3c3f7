#pragma once

#include "engine/files/ZLDir.h"

#include <string>

namespace engine {

/// Comics and picture books from before there was a standard for fixed pages say so in files of their own,
/// META-INF/com.*.display-options.xml. The package may say it, too.
bool asksForFixedPages(const ZLDir& book);

/// Whether a page of such a book is one: pictures, with at most a few words among them. Books that are called
/// fixed by mistake go on to flow.
bool looksLikeFixedPage(const std::string& page);

}
