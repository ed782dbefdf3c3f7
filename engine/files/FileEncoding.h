#pragma once

#include "engine/files/ZLInputStream.h"

#include <string>
#include <string_view>

namespace engine {

/// What a file is by its first bytes.
enum class FileKind { Text = 1, Zip = 2, Rar = 3, Pdf = 4, Gif = 7, Bmp = 8 };

/// The encoding of a text file.
enum class TextEncoding {
    Unreadable = 0,
    Gbk = 1,
    Big5 = 2,
    Utf16LE = 3,
    Utf16BE = 4,
    Utf8WithMark = 5,
    Utf8 = 6,
    Western = 7,
    ShiftJis = 8,
    EucJapanese = 9,
    Korean = 10,
    CyrillicOfWindows = 11,
    CyrillicOfDos = 12,
    CyrillicOfUnix = 13
};

/// The name that CodeConverter knows the encoding by.
const char* encodingName(TextEncoding encoding);

FileKind detectFileKind(std::string_view firstBytes);

/// By a byte-order mark, else by what makes sense of the first 10 kilobytes that aren't plain ASCII.
TextEncoding detectTextEncoding(std::string_view bytes);

/// Opens the stream and leaves it open at its start.
TextEncoding detectStreamEncoding(ZLInputStream* stream);
TextEncoding detectFileEncoding(const std::string& path);

}
