#pragma once

#include "engine/epub/NavEntry.h"

#include <map>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

enum class PageLayout { Reflowable = 0, PrePaginated = 1 };
enum class PageOrientation { Auto = 0, Portrait = 1, Landscape = 2 };

struct Rendition {
    PageLayout layout = PageLayout::Reflowable;
    PageOrientation orientation = PageOrientation::Auto;
};

/// What the package file of a book says.
struct EpubPackage {
    std::u16string title;
    std::string language; ///< the first one
    std::map<std::string, std::string> idToFile;
    std::map<std::string, std::string> fileToMediaType;

    std::vector<std::string> spine;
    std::unordered_map<std::string, int> spineIndex;
    std::unordered_map<std::string, std::string> spineSpelling; ///< by the file in small letters
    std::unordered_map<std::string, std::string> spineByName;   ///< without folder; empty for two of a name
    std::vector<Rendition> spineRendition;
    Rendition renditionDefaults;
    bool namesLayout = false;   ///< by the standard's "rendition:layout"
    bool isCalledFixed = false; ///< as it was said before

    /// The navigation files: of the older kind (NCX) and of the newer (an XHTML page).
    std::string tocFile;
    std::string navigationPage;

    std::vector<std::pair<std::string, std::string>> guide;
    std::vector<std::pair<std::string, std::string>> tourSites;
    std::string styleSheet;

    /// The picture, or the page, that the metadata or the manifest name as the cover.
    std::string namedCover;

    /// As far as the guide names them; the image of a cover page is looked for later.
    std::string coverImage;
    std::string coverPage;

    /// The text of the identifier that the package calls its unique one, and of all identifiers joined.
    std::string uniqueIdentifier;
    std::string identifierText;

    std::string bookRevision;
    bool isComic = false;
    bool allowsTts = true;
    bool allowsSimToTrad = true;
};

}
