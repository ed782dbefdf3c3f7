#pragma once

#include "engine/epub/EpubPackage.h"
#include "engine/epub/NavEntry.h"

#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace engine {

/// What was read of one book. Never changes, so any thread may read it.
struct EpubBookData {
    std::string bookPath;
    EpubPackage package;
    Outline outline;

    /// Of the format, from the maker's file "velmora".
    std::string revision;
    std::string planWeight;

    /// The paths of the fonts that are hidden.
    std::vector<std::string> hiddenFonts;

    /// Looked for when it is first asked for: that may take reading a page.
    const std::string& coverImage() const;

private:
    mutable std::once_flag coverSearched;
    mutable std::string cover;
};

}
