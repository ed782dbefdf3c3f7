#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

/// Converts between the encodings that iconv knows: "GBK", "BIG5", "UTF-16LE", "UTF-16BE", "UTF-8" …
/// One converter belongs to one thread.
class CodeConverter {
public:
    CodeConverter(const char* sourceEncoding, const char* targetEncoding);
    ~CodeConverter();
    CodeConverter(const CodeConverter&) = delete;
    CodeConverter& operator=(const CodeConverter&) = delete;

    /// False when one of the encodings is unknown; nothing is then converted.
    bool isValid() const;

    /// Converts up to the first damaged or cut sequence and appends the result. Answers how many input bytes
    /// were used, so that a caller can go on behind the damage or with the next piece.
    std::size_t convert(std::string_view input, std::string& output);

private:
    static std::size_t convertWith(void* descriptor, std::string_view input, std::string& output);

    void* descriptor;
    void* hongKong; // for the characters that Hong Kong added to Big5, among them kana and ①; else invalid
};

/// Converts all of the input; damaged bytes become `replacement`, given in the target encoding.
[[nodiscard]] std::string convertEncoding(const char* sourceEncoding, const char* targetEncoding,
                                          std::string_view input, std::string_view replacement = "?");

}
