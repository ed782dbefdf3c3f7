#include "engine/text/LineBreaks.h"

#include "engine/text/Characters.h"

#include <linebreak.h>
#include <mutex>
#include <string_view>

namespace engine {

namespace {

/// The library ends the program at half a flag, and at what it takes for the end of a text.
utf32_t withoutDanger(char32_t character) {
    const bool isHalfFlag = character >= 0x1F1E6 && character <= 0x1F1FF;
    return isHalfFlag || character == 0xFFFF ? U'a' : character;
}

/// The characters that the library is asked about, and their places in the text.
struct Question {
    std::vector<utf32_t> characters;
    std::vector<std::size_t> places;
    std::vector<char> answers;

    void clear() {
        characters.clear();
        places.clear();
    }
    void add(char32_t character, std::size_t place) {
        characters.push_back(withoutDanger(character));
        places.push_back(place);
    }
    void ask() {
        static std::once_flag once;
        std::call_once(once, init_linebreak);
        answers.resize(characters.size());
        set_linebreaks_utf32(characters.data(), characters.size(), "zh", answers.data());
    }
};

/// Among letters a dash ends its line and begins none, with or without spaces around it. Behind a sentence
/// and a space it may begin a speech.
bool isDashOfWords(const std::vector<char32_t>& characters, std::size_t place) {
    constexpr char32_t endOfLetters = 0x530; // Latin, Greek and Cyrillic ones
    if (place == 0 || (characters[place] != U'—' && characters[place] != U'–')) return false;
    std::size_t before = place - 1;
    while (before > 0 && characters[before] == U' ')
        --before;
    std::size_t behindQuotes = before;
    while (behindQuotes > 0 && (characters[behindQuotes] == U'”' || characters[behindQuotes] == U'’'))
        --behindQuotes;
    const char32_t last = characters[behindQuotes];
    const bool endsSentence = last == U'.' || last == U'!' || last == U'?' || last == U':';
    return last > U' ' && last < endOfLetters && (before == place - 1 || !endsSentence);
}

/// Such as "said.[1]".
bool isNoteBehindWord(const std::vector<char32_t>& characters, std::size_t place) {
    constexpr std::u32string_view before = U".,;:!?)'\"’”»";
    constexpr std::size_t longest = 4;
    if (place == 0 || before.find(characters[place - 1]) == before.npos) return false;
    std::size_t end = place + 1;
    while (end < characters.size() && end - place <= longest &&
           (isAsciiDigit(characters[end]) || isAsciiLetter(characters[end])))
        ++end;
    return end > place + 1 && end < characters.size() && characters[end] == U']';
}

/// As in "-f", "--help" and "'-v'", but not in "well-known", "Well,--he said" or "„so“-called".
bool isHyphenBeforeWord(const std::vector<char32_t>& characters, std::size_t place) {
    if (characters[place] != U'-' || place + 1 >= characters.size() || !isAsciiLetter(characters[place + 1]))
        return false;
    while (place > 0 && characters[place] == U'-')
        --place;
    constexpr std::u32string_view before = U"- (（";
    constexpr std::u32string_view quotes = U"'\"`‘“["; // which may also stand behind a word
    const std::size_t behindQuotes = place;
    while (place > 0 && quotes.find(characters[place]) != quotes.npos)
        --place;
    const char32_t last = characters[place];
    const bool opensAmongIdeographs =
        place < behindQuotes && (isCJKIdeograph(last) || isCJKPunctuation(last)); // without a space
    return opensAmongIdeographs || before.find(last) != before.npos;
}
}

// Between words of plain letters a line may end behind the spaces, and nowhere else. The library, which takes
// its time over each character, is only asked about the others, with the last letter and the spaces before
// them.
void findLineBreaks(const std::vector<char32_t>& characters, std::vector<char>& breaks) {
    thread_local Question question; // keeps its room for the next paragraph
    question.clear();
    const std::size_t count = characters.size();
    breaks.assign(count, false);
    for (std::size_t next = 0; next < count;) {
        std::size_t asked = next++;
        if (isAsciiLetter(characters[asked])) {
            for (; next < count && (isAsciiLetter(characters[next]) || characters[next] == U' '); ++next) {
                if (characters[next] == U' ') continue;
                if (characters[next - 1] == U' ') breaks[next - 1] = true;
                asked = next;
            }
        }
        for (; asked < next; ++asked)
            question.add(characters[asked], asked);
    }
    question.ask();
    for (std::size_t i = 0; i < question.places.size(); ++i)
        breaks[question.places[i]] = question.answers[i] != LINEBREAK_NOBREAK;
    // Newer libraries would leave such a space alone on its line.
    if (count > 1 && characters[0] == U' ') breaks[0] = false;
    for (const std::size_t place : question.places) {
        if (isDashOfWords(characters, place)) breaks[place - 1] = false;
        if (isHyphenBeforeWord(characters, place)) breaks[place] = false;
        if (characters[place] == U'[' && isNoteBehindWord(characters, place)) breaks[place - 1] = false;
    }
}

}
