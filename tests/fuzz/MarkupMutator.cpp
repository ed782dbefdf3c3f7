// Changes markup by whole tags, declarations and numbers of pages.dict: changed bytes alone seldom leave a
// chapter that gets as far as the layout.
#include <algorithm>
#include <cstdint>
#include <fstream>
#include <random>
#include <string>
#include <vector>

extern "C" std::size_t LLVMFuzzerMutate(std::uint8_t* data, std::size_t size, std::size_t maxSize);

namespace {

using Words = std::vector<std::string>;

// Takes the lines in quotes that follow the heading "# title". An entry must end with its closing
// quote, since the first and last characters are cut off unseen.
Words readSection(const std::string& title) {
    Words words;
    std::ifstream file(SOURCE_FOLDER "/tests/fuzz/pages.dict");
    bool isInside = false;
    for (std::string line; std::getline(file, line);) {
        // Each line with '#' decides anew, so the next heading, or a mere remark, ends the
        // section.
        if (line.starts_with('#')) isInside = line == "# " + title;
        if (isInside && line.starts_with('"')) words.push_back(line.substr(1, line.size() - 2));
    }
    return words;
}

class Mutator {
public:
    Mutator(std::string& text, unsigned seed) : text(text), random(seed) {}

    void change() {
        // Also makes sure that text is not empty, for below() divides by the size it is given.
        if (text.find("<body") == text.npos) text = "<html><body>" + text;
        // Of eight draws, two add a tag, three a declaration, two change a number and one repeats
        // a piece.
        switch (below(8)) {
        case 0:
        case 1:
            return addTag();
        case 2:
        case 3:
        case 4:
            return addDeclaration();
        case 5:
        case 6:
            return replaceNumber(text);
        default:
            return repeatPiece();
        }
    }

private:
    std::size_t below(std::size_t end) { return random() % end; }
    const std::string& anyOf(const Words& words) { return words[below(words.size())]; }

    // Behind one of its places, or at the end.
    std::size_t behind(const std::string& mark) {
        // The search starts anywhere, so that different places get their turn. With no mark
        // further on, the last one in the text is taken.
        std::size_t place = text.find(mark, below(text.size()));
        if (place == text.npos) place = text.rfind(mark);
        return place == text.npos ? text.size() : place + mark.size();
    }

    void addTag() {
        static const Words tags = readSection("Tags");
        std::string tag = anyOf(tags);
        const std::string end = "</" + tag.substr(1, tag.find(' ') - 1) + ">";
        // Two separate draws: a tag may come bare, with words, with its end tag or with both.
        // Without the end tag its element stays open.
        if (!tag.ends_with("/>") && below(2)) tag += "some words 中文。";
        if (tag.find("/>") == tag.npos && below(2)) tag += end;
        text.insert(behind(">"), tag);
    }

    void addDeclaration() {
        static const Words declarations = readSection("Declarations");
        std::string declaration = anyOf(declarations);
        // Works on the copy, so the list itself keeps its numbers.
        if (below(2)) replaceNumber(declaration);
        text.insert(behind("style='"), declaration);
    }

    void replaceNumber(std::string& in) {
        static const Words numbers = readSection("Numbers");
        // May begin within a number: from the second digit of 120 only "20" is replaced. With no
        // digit further on, nothing changes.
        const std::size_t start = in.find_first_of("0123456789", below(in.size()));
        if (start == in.npos) return;
        in.replace(start, in.find_first_not_of("0123456789.", start) - start, anyOf(numbers));
    }

    // Many side by side, or one inside the other.
    void repeatPiece() {
        const std::size_t start = behind(">");
        std::size_t end = start;
        // Goes behind the next one to four '>'. If none is left, end becomes the size of the text
        // and the loop stops.
        for (std::size_t tags = 1 + below(4); tags > 0 && end < text.size(); --tags)
            end = std::min(text.find('>', end), text.size() - 1) + 1;
        const std::string piece = text.substr(start, std::min<std::size_t>(end - start, 1000));
        std::string copies;
        // Three times in four this makes 1 to 8 copies, otherwise up to 1024, of at most 1000
        // bytes each.
        for (std::size_t times = std::size_t{1} << below(below(4) ? 4 : 11); times > 0; --times)
            copies += piece;
        text.insert(start, copies);
    }

    std::string& text;
    std::minstd_rand random;
};

}

extern "C" std::size_t LLVMFuzzerCustomMutator(std::uint8_t* data, std::size_t size, std::size_t maxSize,
                                               unsigned seed) {
    if (seed % 5 == 0) return LLVMFuzzerMutate(data, size, maxSize);
    std::string text(reinterpret_cast<const char*>(data), size);
    Mutator mutator(text, seed);
    for (unsigned changes = 1 + seed % 7; changes > 0; --changes)
        mutator.change();
    // What goes beyond maxSize is cut off, and the number of bytes copied is the new size.
    return text.copy(reinterpret_cast<char*>(data), maxSize);
}
