/*
 * Cuts a byte range of a file into lines while still in the file's own encoding, then hands each
 * to the subclass as UTF-16. A subclass gets beginDocument, addLine for each line that isn't
 * empty, then endDocument, but none of them if the file can't be read. Offsets count from the
 * start of the file, not of the range.
 */
#include "engine/readers/TxtReader.h"

#include "engine/files/FileContent.h"

#include <algorithm>

namespace engine {

namespace {
constexpr char16_t byteOrderMark = 0xFEFF;
}

TxtReader::TxtReader(const std::string& defaultStyleSheetPath, TextEncoding encoding)
    : BaseReader(defaultStyleSheetPath), encoding(encoding), converter(encodingName(encoding), "UTF-16LE") {}

int TxtReader::openFile(const std::string& path) { return openByteRange(path, 0, UINT32_MAX); }

int TxtReader::openByteRange(const std::string& path, uint32_t startByte, uint32_t endByte) {
    if (encoding == TextEncoding::Unreadable) return OpenEmpty;
    const FileContent file = readFileContent(path);
    if (!file) return OpenUnsupported;

    const std::string_view content = file.bytes();
    const std::string_view range = content.substr(0, endByte);
    beginDocument(content);
    for (size_t start = startByte; start < range.size();) {
        const size_t end = findLineEnd(range, start);
        if (end > start) addLine(decode(range.substr(start, end - start)), uint32_t(start));
        // Steps over one unit only: between "\r" and "\n" this leaves an empty line, which the
        // test above drops.
        start = end + unitWidth();
    }
    endDocument(path, content);
    return Opened;
}

void TxtReader::endDocument(const std::string&, std::string_view) {}

size_t TxtReader::unitWidth() const {
    return encoding == TextEncoding::Utf16LE || encoding == TextEncoding::Utf16BE ? 2 : 1;
}

size_t TxtReader::findLineEnd(std::string_view bytes, size_t from) const {
    if (unitWidth() == 1) return std::min(bytes.find_first_of("\n\r", from), bytes.size());
    const size_t low = encoding == TextEncoding::Utf16LE ? 0 : 1;
    // Both bytes must match, as U+010A also has the low byte 0x0A. Steps of two need a start on a
    // unit's boundary.
    for (size_t i = from; i + 1 < bytes.size(); i += 2)
        if (bytes[i + 1 - low] == 0 && (bytes[i + low] == '\n' || bytes[i + low] == '\r')) return i;
    return bytes.size();
}

std::u16string TxtReader::decode(std::string_view bytes) {
    std::string units;
    while (!bytes.empty()) {
        bytes.remove_prefix(converter.convert(bytes, units));
        if (bytes.empty()) break;
        // U+FFFD, low byte first like the converter's output. Dropping one unit of input keeps the
        // loop moving.
        units += "\xFD\xFF";
        bytes.remove_prefix(std::min(unitWidth(), bytes.size()));
    }
    std::u16string text(units.size() / 2, u'\0');
    for (size_t i = 0; i < text.size(); ++i)
        text[i] = char16_t(uint8_t(units[2 * i]) | uint8_t(units[2 * i + 1]) << 8);
    if (text.starts_with(byteOrderMark)) text.erase(0, 1);
    return text;
}

}
