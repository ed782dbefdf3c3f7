#include "engine/files/FileEncoding.h"

#include "engine/files/ZLFile.h"
#include "engine/text/Unicode.h"

namespace engine {

namespace {

constexpr std::size_t sampleSize = 10240;

/// The first character of three or more bytes decides: text of another encoding hardly ever looks like one. A
/// character that the sample's end cuts counts as sound.
bool readsAsUtf8(std::string_view sample) {
    for (std::size_t position = 0; position < sample.size();) {
        const std::size_t start = position;
        if (!readUtf8Char(sample, position)) return position == sampleSize;
        if (position - start > 2) return true;
    }
    return true;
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
    return readsAsUtf8(bytes.substr(0, sampleSize)) ? TextEncoding::Utf8 : TextEncoding::Gbk;
}

TextEncoding detectStreamEncoding(ZLInputStream* stream) {
    if (!stream || !stream->open()) return TextEncoding::Unreadable;
    std::string sample(sampleSize, '\0');
    sample.resize(stream->read(sample.data(), sample.size()));
    stream->seek(0, true);
    return detectTextEncoding(sample);
}

TextEncoding detectFileEncoding(const std::string& path) {
    const auto stream = ZLFile(path).inputStream();
    return detectStreamEncoding(stream.get());
}

}
