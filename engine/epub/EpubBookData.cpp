/*
 * Finds a book's cover by trying sources from the most explicit to mere guesses, and the first hit
 * wins. Pictures that the package names come first, then the only image of a likely page, and last
 * ids and paths with "cover" in them. The search runs once, and its result is kept.
 */
#include "engine/epub/EpubBookData.h"

#include "engine/epub/XHTMLImageFinder.h"
#include "engine/files/ZLFile.h"
#include "engine/text/Strings.h"

namespace engine {

namespace {

bool isImage(const EpubPackage& package, const std::string& file) {
    const auto mediaType = package.fileToMediaType.find(file);
    return mediaType != package.fileToMediaType.end() && startsWithIgnoreCase(mediaType->second, "image/");
}

/// Some packages tell no type of their pictures, or a wrong one.
bool isPage(const EpubPackage& package, const std::string& file) {
    const auto mediaType = package.fileToMediaType.find(file);
    const bool isCalledPage =
        mediaType != package.fileToMediaType.end() && containsIgnoreCase(mediaType->second, "html");
    return isCalledPage || isHtmlFileName(file);
}

std::string findCover(const EpubPackage& package, const std::string& bookPath) {
    // A named cover that is a page isn't returned; it is the first page searched for an image
    // below.
    if (!package.namedCover.empty() && !isPage(package, package.namedCover)) return package.namedCover;
    if (!package.coverImage.empty()) return package.coverImage;

    const std::string firstPage = package.spine.empty() ? std::string() : package.spine.front();
    if (isImage(package, firstPage)) return firstPage;
    for (const std::string& page : {package.namedCover, package.coverPage, firstPage}) {
        const std::string image = page.empty() ? std::string() : XHTMLImageFinder::findOnlyImage(page);
        if (!image.empty() && ZLFSManager::isInside(image, bookPath)) return image;
    }
    for (const auto& [id, file] : package.idToFile) {
        // The map is sorted by id, so "cover" is tried before "cover-2".
        if (startsWithIgnoreCase(id, "cover") && file != firstPage && isImage(package, file)) return file;
    }
    for (const auto& [file, mediaType] : package.fileToMediaType) {
        const bool isInBook = mediaType.starts_with("image/") && ZLFSManager::isInside(file, bookPath);
        // The book's own path is cut off first; otherwise a book in a folder "covers" would match
        // with each of its pictures.
        if (isInBook && containsIgnoreCase(file.substr(bookPath.size()), "cover")) return file;
    }
    return {};
}

}

const std::string& EpubBookData::coverImage() const {
    // Threads that ask at the same time wait for the one search, which makes writing to the
    // mutable member possible in a const method. An empty result is kept too.
    std::call_once(coverSearched, [this] { cover = findCover(package, bookPath); });
    return cover;
}

}
