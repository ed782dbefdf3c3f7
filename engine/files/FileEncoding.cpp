#include "engine/files/FileEncoding.h"

#include "engine/files/ZLFile.h"
#include "engine/text/ByteBlock.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

constexpr std::size_t sampleSize = 10240;

/// In Chinese text of any kind every third character or so is one of these, in wrongly read text hardly any.
constexpr std::u32string_view commonCharacters = U" \n，。的一是不了在人有我他她你这這们們个個来來上下大小为"
                                                 U"為中国國到说說时時要就出会會可也对對和着著那得去道";

std::size_t countAsciiAtStart(std::string_view text) {
    std::size_t count = 0;
    while (count + sizeof(ByteBlock) <= text.size() && holdsForAll(blockAt(&text[count]) < 0x80))
        count += sizeof(ByteBlock);
    while (count < text.size() && isAscii(text[count]))
        ++count;
    return count;
}

/// A character that the sample's end cuts counts as sound.
bool readsAsUtf8(std::string_view sample) {
    std::size_t position = countAsciiAtStart(sample);
    while (position < sample.size()) {
        if (!readUtf8Char(sample, position)) return position == sampleSize;
        position += countAsciiAtStart(sample.substr(position));
    }
    return true;
}

/// Accented letters and quotation marks mostly stand alone among letters, the bytes of Chinese together. Two
/// may be either: "Größe".
bool looksWestern(std::string_view sample) {
    std::size_t alone = 0, together = 0;
    for (std::size_t i = 0; i < sample.size(); ++i) {
        const std::size_t start = i;
        while (i < sample.size() && !isAscii(sample[i]))
            ++i;
        const std::size_t length = i - start;
        alone += length == 1;
        if (length > 2) together += length;
    }
    return alone > together;
}

/// Less the damaged ones, and the zeros, which only half of a character can be. A file that was cut off may
/// end in any number of them.
long countCommonCharacters(std::string_view sample, TextEncoding encoding) {
    constexpr char32_t damaged = 0xFFFD;
    const std::string text = convertEncoding(encodingName(encoding), "UTF-8", sample, "\uFFFD");
    long count = 0;
    char32_t character = 1;
    for (std::size_t position = 0; position < text.size();) {
        const bool isBehindZero = character == 0;
        character = decodeUtf8Char(text, position);
        if ((character == 0 && !isBehindZero) || character == damaged) --count;
        count += commonCharacters.find(character) != commonCharacters.npos;
    }
    return count;
}

/// The encoding that makes the most sense of the sample; of equals the first.
TextEncoding findLikeliest(std::string_view sample, std::initializer_list<TextEncoding> encodings) {
    return *std::ranges::max_element(
        encodings, {}, [&](TextEncoding encoding) { return countCommonCharacters(sample, encoding); });
}

/// Of a text without zeros, as Chinese without line ends is in UTF-16.
bool looksWide(std::string_view sample, TextEncoding encoding) {
    constexpr long rarest = 8;
    return countCommonCharacters(sample, encoding) * rarest > static_cast<long>(sample.size() / 2);
}

/// Whether nearly all characters of the sample would be of the language that the encoding is for. Those that
/// a Chinese text gives then are of many kinds.
bool looksForeign(std::string_view sample, TextEncoding encoding) {
    const bool isJapanese = encoding == TextEncoding::ShiftJis || encoding == TextEncoding::EucJapanese;
    const auto [first, last] = isJapanese                         ? std::pair(U'ぁ', U'ー')
                               : encoding == TextEncoding::Korean ? std::pair(U'가', U'힣')
                                                                  : std::pair(U'а', U'я');
    const double least = isJapanese ? 0.35 : 0.8; // Chinese characters stand between the Japanese ones
    constexpr long fewest = 50;
    const std::string text = convertEncoding(encodingName(encoding), "UTF-8", sample, "\uFFFD");
    long all = 0, own = 0;
    for (std::size_t position = 0; position < text.size();) {
        const char32_t character = decodeUtf8Char(text, position);
        all += character >= 0x80;
        own += character >= first && character <= last;
    }
    return own >= fewest && static_cast<double>(own) >= least * static_cast<double>(all);
}

TextEncoding detectByteEncoding(std::string_view bytes) {
    // ASCII looks the same in all of them.
    const std::string_view sample = bytes.substr(countAsciiAtStart(bytes), sampleSize);
    if (readsAsUtf8(sample)) return TextEncoding::Utf8;
    const bool isWestern = looksWestern(sample);
    for (const TextEncoding foreign :
         {TextEncoding::ShiftJis, TextEncoding::EucJapanese, TextEncoding::Korean,
          TextEncoding::CyrillicOfWindows, TextEncoding::CyrillicOfDos, TextEncoding::CyrillicOfUnix})
        if (!isWestern && looksForeign(sample, foreign)) return foreign;
    const std::string_view beginning = bytes.substr(0, sampleSize);
    for (const TextEncoding wide : {TextEncoding::Utf16LE, TextEncoding::Utf16BE})
        if (looksWide(beginning, wide)) return wide;
    if (isWestern) return TextEncoding::Western;
    return findLikeliest(sample, {TextEncoding::Utf8, TextEncoding::Gbk, TextEncoding::Big5});
}

}

const char* encodingName(TextEncoding encoding) {
    switch (encoding) {
    case TextEncoding::Big5:
        return "BIG5";
    case TextEncoding::Utf16LE:
        return "UTF-16LE";
    case TextEncoding::Utf16BE:
        return "UTF-16BE";
    case TextEncoding::Western:
        return "WINDOWS-1252";
    case TextEncoding::ShiftJis:
        return "CP932";
    case TextEncoding::EucJapanese:
        return "EUC-JP";
    case TextEncoding::Korean:
        return "CP949";
    case TextEncoding::CyrillicOfWindows:
        return "WINDOWS-1251";
    case TextEncoding::CyrillicOfDos:
        return "CP866";
    case TextEncoding::CyrillicOfUnix:
        return "KOI8-R";
    case TextEncoding::Utf8WithMark:
    case TextEncoding::Utf8:
        return "UTF-8";
    default:
        // Holds all of GBK, and what newer files say in four bytes.
        return "GB18030";
    }
}

FileKind detectFileKind(std::string_view firstBytes) {
    if (firstBytes.starts_with("GIF8")) return FileKind::Gif;
    if (firstBytes.starts_with("BM")) return FileKind::Bmp;
    if (firstBytes.starts_with("%PDF-1.")) return FileKind::Pdf;
    if (firstBytes.starts_with("Rar!")) return FileKind::Rar;
    if (firstBytes.starts_with("PK\3\4")) return FileKind::Zip;
    return FileKind::Text;
}

TextEncoding detectTextEncoding(std::string_view bytes) {
    if (detectFileKind(bytes) != FileKind::Text) return TextEncoding::Gbk;
    if (bytes.starts_with("\xEF\xBB")) return TextEncoding::Utf8WithMark;
    if (bytes.starts_with("\xFF\xFE")) return TextEncoding::Utf16LE;
    if (bytes.starts_with("\xFE\xFF")) return TextEncoding::Utf16BE;

    const TextEncoding encoding = detectByteEncoding(bytes);
    const std::string_view beginning = bytes.substr(0, sampleSize);
    if (beginning.find('\0') == std::string_view::npos) return encoding;
    return findLikeliest(beginning, {encoding, TextEncoding::Utf16LE, TextEncoding::Utf16BE});
}

TextEncoding detectStreamEncoding(ZLInputStream* stream) {
    if (!stream || !stream->open()) return TextEncoding::Unreadable;
    return detectTextEncoding(stream->content().bytes());
}

TextEncoding detectFileEncoding(const std::string& path) {
    const auto stream = ZLFile(path).inputStream();
    return detectStreamEncoding(stream.get());
}

}
