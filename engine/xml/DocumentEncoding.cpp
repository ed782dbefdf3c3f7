#include "engine/xml/DocumentEncoding.h"

#include "engine/files/FileEncoding.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include "engine/xml/XmlCharacters.h"

#include <algorithm>

namespace engine {

namespace {

constexpr std::size_t headSize = 256;
constexpr std::size_t metaReach = 1024; // as far as HTML lets a page name its encoding
constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

std::string declaredEncoding(std::string_view head) {
    if (head.find("\"iso-8859-1\"") != std::string_view::npos) return "iso-8859-1";
    if (!head.starts_with("<?xml")) return {};

    constexpr std::string_view attribute = "encoding";
    std::string_view declaration = head.substr(0, head.find("?>"));
    const std::size_t found = declaration.find(attribute);
    if (found == std::string_view::npos) return {};
    declaration.remove_prefix(found + attribute.size());

    const std::size_t quote = declaration.find_first_of("\"'");
    if (quote == std::string_view::npos) return {};
    const std::string_view value = declaration.substr(quote + 1);
    return toLowerCase(value.substr(0, value.find(declaration[quote])));
}

/// What a page's head says: <meta charset="gbk"> or <meta … content="text/html; charset=gbk">.
std::string encodingByMeta(std::string_view document) {
    constexpr std::string_view attribute = "charset=";
    const std::string head = toLowerCase(document.substr(0, metaReach));
    const std::size_t found = head.find(attribute);
    if (found == std::string::npos) return {};
    const std::size_t start = std::min(head.find_first_not_of("\"' ", found + attribute.size()), head.size());
    return head.substr(start, head.find_first_of("\"' ;/>", start) - start);
}

bool isWestern(std::string_view encoding) {
    return encoding.starts_with("iso-8859") || encoding.starts_with("windows-125");
}

/// Pages that were converted to UTF-8 often keep the old name in their head. A few Chinese characters can
/// look like accented letters in UTF-8 by chance, but not like Chinese ones.
bool isUtf8AfterAll(std::string_view document, std::string_view declared) {
    const auto beginsLongCharacter = [](char c) { return static_cast<unsigned char>(c) >= 0xE0; };
    return isSoundUtf8(document) &&
           (isWestern(declared) || std::ranges::any_of(document, beginsLongCharacter));
}

std::string encodingOf(std::string_view document) {
    if (document.starts_with("\xFF\xFE") || document.starts_with(std::string_view("<\0", 2)))
        return "UTF-16LE";
    if (document.starts_with("\xFE\xFF") || document.starts_with(std::string_view("\0<", 2)))
        return "UTF-16BE";
    if (document.starts_with(byteOrderMark)) return {};

    std::string encoding = declaredEncoding(document.substr(0, headSize));
    if (encoding.empty()) encoding = encodingByMeta(document);
    // Text that could be read so far can't be UTF-16, whatever it says.
    if (encoding.empty() || encoding.starts_with("utf") || encoding == "unicode" || encoding == "us-ascii")
        return encodingName(detectTextEncoding(document));
    if (isUtf8AfterAll(document, encoding)) return {};
    // What calls itself by the name of a standard often holds characters of its successors.
    if (encoding == "iso-8859-1") return encodingName(TextEncoding::Western);
    return encoding == "gb2312" || encoding == "gbk" ? encodingName(TextEncoding::Gbk) : encoding;
}

}

std::string_view documentAsUtf8(std::string_view document, std::string& storage) {
    document.remove_prefix(std::min(document.find_first_not_of(" \t\r\n"), document.size()));
    std::string encoding = encodingOf(document);
    const auto isUtf8 = [&] { return encoding.empty() || encoding == "UTF-8"; };
    if (!isUtf8() && !CodeConverter(encoding.c_str(), "UTF-8").isValid())
        encoding = encodingName(detectTextEncoding(document));
    if (!isUtf8()) {
        storage = convertEncoding(encoding.c_str(), "UTF-8", document, "\xEF\xBF\xBD");
        document = storage;
    }
    if (document.starts_with(byteOrderMark)) document.remove_prefix(byteOrderMark.size());
    document.remove_prefix(std::min(document.find_first_not_of(" \t\r\n"), document.size()));
    return soundXmlText(document, storage);
}

}
