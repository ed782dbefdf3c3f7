/*
 * Handles fonts whose first bytes are combined by XOR with a digest of the book's identifier. One
 * part lists the files concerned, one applies the XOR, and one tells by the first bytes whether a
 * font is readable.
 */
#include "engine/epub/FontObfuscation.h"

#include "engine/text/Paths.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <openssl/evp.h>

namespace engine {

namespace {

/// As the standard names it and lays it down.
constexpr std::string_view fontAlgorithm = "http://www.idpf.org/2008/embedding";
constexpr std::size_t hiddenBytes = 1040;

}

std::vector<std::string> ObfuscationReader::readFonts(const std::string& path) {
    ObfuscationReader reader;
    reader.readFile(path);
    return std::move(reader.fonts);
}

void ObfuscationReader::onStartTag(const char* tag, const char** attributes) {
    const std::string name = toLowerCase(withoutPrefix(tag));
    if (name == "encryptionmethod") {
        const char* algorithm = attributeValue(attributes, "Algorithm");
        // Kept for the cipherreference that follows. Another algorithm resets it, so that file
        // isn't listed.
        isFontAlgorithm = algorithm && algorithm == fontAlgorithm;
    } else if (name == "cipherreference" && isFontAlgorithm) {
        if (const char* file = attributeValue(attributes, "URI")) fonts.push_back(percentDecode(file));
    }
}

void obfuscateFont(std::string& font, std::string_view identifier) {
    // An identifier broken over several lines must give the same key as one without breaks.
    const std::string text = removeWhiteSpace(identifier);
    unsigned char key[EVP_MAX_MD_SIZE];
    unsigned int keySize = 0;
    if (!EVP_Digest(text.data(), text.size(), key, &keySize, EVP_sha1(), nullptr)) return;
    // SHA-1 gives 20 bytes, so byte 20 of the font meets key byte 0 again.
    for (std::size_t i = 0; i < std::min(font.size(), hiddenBytes); ++i)
        font[i] ^= key[i % keySize];
}

bool looksLikeFont(std::string_view bytes) {
    // The first needs its length: it begins with a zero byte, at which a plain literal would end,
    // and an empty beginning fits everything.
    constexpr std::string_view beginnings[] = {{"\0\1\0\0", 4}, "OTTO", "true", "ttcf", "wOFF", "wOF2"};
    return std::any_of(std::begin(beginnings), std::end(beginnings),
                       [&](std::string_view beginning) { return bytes.starts_with(beginning); });
}

}
