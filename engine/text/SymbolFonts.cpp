/*
 * Turns characters set in the Symbol or Wingdings font into Unicode characters that look alike.
 * findSymbolFont picks the font by its family name, and readSymbol looks the character up in that
 * font's table. What a table doesn't hold comes back as it was given.
 */
#include "engine/text/SymbolFonts.h"

#include "engine/text/Strings.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// The last columns hold the pieces of large brackets, which text doesn't use.
constexpr std::u32string_view symbolCapitals = U"ΑΒΧΔΕΦΓΗΙϑΚΛΜΝΟΠΘΡΣΤΥςΩΞΨΖ";
constexpr std::u32string_view symbolLetters = U"αβχδεφγηιϕκλμνοπθρστυϖωξψζ";
// Place 0 stands for `firstSign`, and each further place for the next code, so a sign left out or
// added would shift all that follow it.
constexpr std::u32string_view symbolSigns =
    U"ϒ′≤⁄∞ƒ♣♦♥♠↔←↑→↓°±″≥×∝∂•÷≠≡≈…⏐⎯↵ℵℑℜ℘⊗⊕∅∩∪⊃⊇⊄⊂⊆∈∉∠∇®©™∏√⋅¬∧∨⇔⇐⇑⇒⇓◊〈®©™∑";
constexpr char32_t firstSign = 0xA1;

constexpr std::pair<char32_t, char32_t> wingdings[] = {
    {U'"', U'✂'}, {U'(', U'☎'}, {U'*', U'✉'}, {U'J', U'☺'}, {U'L', U'☹'}, {U'l', U'●'}, {U'm', U'❍'},
    {U'n', U'■'}, {U'o', U'□'}, {U'p', U'□'}, {U'q', U'❑'}, {U'r', U'❒'}, {U's', U'◆'}, {U't', U'◆'},
    {U'u', U'◆'}, {U'v', U'❖'}, {U'w', U'◆'}, {U'Ÿ', U'•'}, {U'¡', U'○'}, {U'¤', U'◉'}, {U'§', U'▪'},
    {U'¨', U'□'}, {U'«', U'★'}, {U'Ø', U'➢'}, {U'ß', U'←'}, {U'à', U'→'}, {U'á', U'↑'}, {U'â', U'↓'},
    {U'è', U'➔'}, {U'ð', U'⇨'}, {U'û', U'✗'}, {U'ü', U'✓'}, {U'ý', U'☒'}, {U'þ', U'☑'}};

// Codes between two tables land behind the end of the lower one and give `otherwise`: "[" is place
// 26 after "A", while the capitals end at place 25.
char32_t at(std::u32string_view symbols, char32_t place, char32_t otherwise) {
    return place < symbols.size() ? symbols[place] : otherwise;
}

}

SymbolFont findSymbolFont(std::string_view family) {
    if (equalsIgnoreCase(family, "Symbol")) return SymbolFont::Symbol;
    return equalsIgnoreCase(family, "Wingdings") ? SymbolFont::Wingdings : SymbolFont::None;
}

char32_t readSymbol(SymbolFont font, char32_t character) {
    // Some programs write such letters as private characters.
    constexpr char32_t firstPrivate = 0xF020, lastPrivate = 0xF0FF, privateOffset = 0xF000;
    const bool isPrivate = character >= firstPrivate && character <= lastPrivate;
    // U+F0A7 becomes U+00A7, "§", which Wingdings shows as "▪". Without a symbol font, private
    // characters stay untouched.
    const char32_t letter = isPrivate && font != SymbolFont::None ? character - privateOffset : character;
    if (font == SymbolFont::Wingdings) {
        const auto* const found = std::ranges::find(wingdings, letter, &std::pair<char32_t, char32_t>::first);
        // Gives back `character`, not `letter`, so an unknown private character stays private.
        return found == std::end(wingdings) ? character : found->second;
    }
    if (font != SymbolFont::Symbol) return character;
    // The ranges are tested from the highest down, as each test has a lower bound only. U+00A3 is
    // place 2 of the signs, "≤".
    if (letter >= firstSign) return at(symbolSigns, letter - firstSign, character);
    if (letter >= U'a') return at(symbolLetters, letter - U'a', character);
    return letter >= U'A' ? at(symbolCapitals, letter - U'A', character) : character;
}

}
