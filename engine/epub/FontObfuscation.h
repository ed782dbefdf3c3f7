#pragma once

#include "engine/xml/XMLReader.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Reads which of a book's files META-INF/encryption.xml declares hidden by the standard's font obfuscation.
class ObfuscationReader : public XMLReader {
public:
    /// Paths relative to the book's root.
    static std::vector<std::string> readFonts(const std::string& path);

protected:
    void onStartTag(const char* tag, const char** attributes) override;

private:
    std::vector<std::string> fonts;
    bool isFontAlgorithm = false;
};

/// Hides a font with the book's identifier, or brings it back: both are the same step.
void obfuscateFont(std::string& font, std::string_view identifier);

/// Whether the bytes begin like a font file.
bool looksLikeFont(std::string_view bytes);

}
