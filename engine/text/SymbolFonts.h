#pragma once

#include <string_view>

namespace engine {

/// Old fonts whose letters are symbols. Word processors write bullets in them: "§" in Wingdings.
enum class SymbolFont { None, Symbol, Wingdings };

SymbolFont findSymbolFont(std::string_view family);

/// The character that shows in other fonts what this one shows in the symbols' font.
char32_t readSymbol(SymbolFont font, char32_t character);

}
