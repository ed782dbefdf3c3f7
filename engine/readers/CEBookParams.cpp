/*
 * Builds the cache key of a content file from what its caller has set so far. Setting the path,
 * type or range reckons it anew, while a buffer or a string writes its own key over it, so the
 * last setter that yields a key wins.
 */
#include "engine/readers/CEBookParams.h"

#include "engine/text/Unicode.h"

namespace engine {

CEBookParams::CEBookParams(std::string filePath, BookType bookType)
    : filePath(std::move(filePath)), bookType(bookType) {
    updateCacheKey();
}

void CEBookParams::updateCacheKey() {
    if (filePath.empty()) return;
    if (bookType == BookType::Epub) cacheKey = filePath;
    if (bookType == BookType::Txt && startByte != -1 && endByte != -1)
        cacheKey = filePath + std::to_string(startByte) + std::to_string(endByte);
}

void CEBookParams::setFilePath(std::string path) {
    filePath = std::move(path);
    updateCacheKey();
}

void CEBookParams::setBookType(BookType type) {
    bookType = type;
    updateCacheKey();
}

void CEBookParams::setStartByte(int offset) {
    startByte = offset;
    updateCacheKey();
}

void CEBookParams::setEndByte(int offset) {
    endByte = offset;
    updateCacheKey();
}

void CEBookParams::setBuffer(std::string_view bytes) {
    buffer = bytes;
    // The key ends before the first zero byte. A view without data leaves the former key.
    if (bytes.data()) cacheKey = bytes.substr(0, bytes.find('\0'));
}

void CEBookParams::setHtmlString(std::string_view utf8, std::string_view keySuffix) {
    text = utf8ToUtf16(utf8);
    cacheKey = utf8;
    cacheKey += keySuffix;
}

}
