/*
 * Lays out whole chapters, some fixed and some made from a seed, and looks for faults that hold
 * for any content instead of comparing single places. For each body, findFault first compares the
 * words that were read with those written, then the ends of the pages with those of a layout made
 * for counting. It then goes through the pages, counting how often each element stands on a line
 * and looking for lines that overlap or leave the page. The first fault comes back as text, and an
 * empty string means that none was found.
 */
#include "engine/layout/CGalleryPage.h"
#include "engine/text/Characters.h"
#include "engine/text/Unicode.h"
#include "tests/engine/layout/LaidOutDocument.h"
#include "tests/engine/support/PictureFile.h"
#include "tests/engine/support/RandomChapter.h"

#include <algorithm>
#include <cstdlib>

#include <gtest/gtest.h>

namespace engine::test {
namespace {

class RandomPages : public testing::Test {
protected:
    // The chapters name their pictures by size, so these files have to exist before a body is laid
    // out. The tallest is higher than a page and has to be divided.
    RandomPages() {
        for (auto [width, height] : {std::pair{40, 60}, {300, 200}, {300, 400}, {300, 3000}})
            writePicture(folder, std::to_string(width) + "x" + std::to_string(height) + ".bmp",
                         static_cast<uint16_t>(width), static_cast<uint16_t>(height));
    }

    // Without tags and blanks.
    static std::string wordsOf(const std::string& body) {
        // The closing bracket is dropped because isTag still holds when it is looked at and is
        // cleared only afterwards. In "<p>fox" the bracket and the p are passed over and fox
        // remains. Entities would be compared as they are written, and a bracket within an
        // attribute would end the tag too early, so bodies must do without both.
        std::string words;
        bool isTag = false;
        for (const char character : body) {
            if (!isTag && character != '<' && character != ' ') words += character;
            isTag = character == '<' || (isTag && character != '>');
        }
        return words;
    }
    static std::string wordsOf(const BaseReader& reader) {
        std::string words;
        // Elements without a character are passed over, as their tags are in the body, so both
        // texts can be compared directly.
        for (const BaseElement* element : reader.getElements())
            if (const char32_t character = getCharacter(*element); character && !isSpaceChar(character))
                appendUtf8(character, words);
        return words;
    }
    // Adds to the counts across calls, so the same vector has to be passed for each page, with one
    // entry for each element of the reader. Sub-pages are searched as well, as their elements
    // stand on no line of the page itself.
    static void countElements(const BasePage& page, std::vector<int>& times) {
        for (const auto& line : page.getLines()) {
            if (line->getPicturePart().above > 0) continue; // it has begun on the page before
            for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); ++i)
                ++times[static_cast<size_t>(i)];
        }
        for (const auto& slide : page.getSubPages())
            countElements(*slide, times);
    }

    // Ruby text stands above its base on purpose and would widen the box of the line.
    static bool isAnnotation(const BaseElement& element) {
        const BaseLabel* label = element.getTagLabel();
        return label && label->getKind() == TagKind::Rt;
    }
    // The letters and pictures of each line, without the blanks at its ends.
    static void collectInk(const BasePage& page, const BaseReader& reader, std::vector<Rect>& ink) {
        for (const auto& line : page.getLines()) {
            // An empty Rect means that nothing was found yet. It must not be merged like the
            // others, as its zeros would stretch the box to the corner of the page.
            Rect all;
            for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); ++i) {
                const BaseElement& element = *reader.getElement(i);
                const char32_t character = getCharacter(element);
                // Marks that may not begin or end a line are left out of the box, so one that
                // reaches into the margin or close to its neighbour is no fault.
                const bool isMark = isLineStartForbidden(character) || isLineEndForbidden(character);
                if (isAnnotation(element)) continue;
                Rect place = line->getPlace(i);
                // The place of a letter begins at its baseline, so its top is raised to cover part
                // of the letter above it: by 8 units, or by less in a line lower than about 11.
                if (element.isText()) place.top -= std::min(8.0f, 0.7f * line->getRect().height());
                if (isMark || isSpaceChar(character) || place.width() <= 0 || place.height() <= 0) continue;
                all = all == Rect{}
                          ? place
                          : Rect{std::min(all.left, place.left), std::min(all.top, place.top),
                                 std::max(all.right, place.right), std::max(all.bottom, place.bottom)};
            }
            if (all != Rect{}) ink.push_back(all);
        }
    }
    static std::string findFault(const BasePage& page, const BaseReader& reader) {
        std::vector<Rect> ink;
        collectInk(page, reader, ink);
        for (size_t i = 0; i < ink.size(); ++i) {
            const Rect& one = ink[i];
            const std::string place = std::to_string(one.left) + ", " + std::to_string(one.top);
            // The margins are 20 wide on a page of 400 by 600, and two units beyond them are
            // allowed for rounding.
            if (one.left < 18 || one.right > 382 || one.top < 18 || one.bottom > 582)
                return "off the page: " + place;
            // Looking back at the earlier lines alone compares each pair once.
            for (size_t k = 0; k < i; ++k) {
                const Rect& other = ink[k];
                // The width that both share, negative if they stand side by side. Lines from 20 to
                // 60 and from 58 to 100 share 2, which still passes. A fault needs more than that
                // in both directions.
                const float width = std::min(one.right, other.right) - std::max(one.left, other.left);
                const float height = std::min(one.bottom, other.bottom) - std::max(one.top, other.top);
                if (width > 2 && height > 2) return "one above the other: " + place;
            }
        }
        return {};
    }

    static bool haveSameEnds(const DocumentLayout& one, const DocumentLayout& other) {
        const auto endOf = [](const auto& page) { return page->getElementRange().last; };
        // Lists of different length are unequal, too, so this also compares the number of pages.
        return std::ranges::equal(one.getPages(), other.getPages(), {}, endOf, endOf);
    }

    // Every word and picture stands on a page once, apart from all others.
    std::string findFault(const std::string& body) {
        // The path puts the chapter into the folder of the pictures, where their bare file names
        // are looked up.
        LaidOutDocument document(body, "", folder.path() + "/one.xhtml");
        if (wordsOf(document.reader) != wordsOf(body)) return "not all words were read";
        if (!haveSameEnds(*document.layout, *document.layOut(DocumentLayout::Purpose::Counting)))
            return "counted pages end elsewhere";
        const ElementList& elements = document.reader.getElements();
        std::vector<int> times(elements.size());
        for (int i = 0; i < document.pageCount(); ++i) {
            countElements(document.page(i), times);
            const std::string fault = findFault(document.page(i), document.reader);
            if (!fault.empty()) return "page " + std::to_string(i) + ": " + fault;
        }
        for (size_t i = 0; i < elements.size(); ++i) {
            // Blanks and line breaks may be dropped where a line ends, but even they may not stand
            // on two lines.
            const bool mayVanish =
                isSpaceChar(getCharacter(*elements[i])) || elements[i]->getType() == ElementType::Br;
            if (times[i] != 1 && !(mayVanish && times[i] == 0))
                return "element " + std::to_string(i) + " stands on " + std::to_string(times[i]) + " lines";
        }
        return {};
    }

    // Made anew for each test, and kept as long as its layouts may need the pictures.
    TemporaryFolder folder;
};

// What such chapters found, cut down to its cause.
TEST_F(RandomPages, KeepWordsApartAndOnThePage) {
    std::vector<std::string> bodies = {
        "<table><tr><td valign='middle'><img src='300x3000.bmp'/><br/><br/></td></tr></table>",
        "<table border='1'><tr><td><table border='1'><tr><td><img src='300x3000.bmp'/></td></tr><tr><td>"
        "一二三四五六七八九十一二三四五六七八九十</td><td>二</td></tr></table></td></tr></table>fox",
        "<table><tr><td></td><td colspan='2'><table><tr><td></td><td colspan='2'>the</td></tr></table>"
        "</td></tr></table>",
        "<div style='float:left;width:40%'>the quick fox</div><p style='float:left;width:40%'>fox</p>"
        "<div style='float:right'><table border='1'><tr><td colspan='2'></td><td "
        "colspan='2'>the</td><td></td>"
        "</tr></table></div>"};
    bodies.push_back(
        repeat("<p><span style='position:relative;top:8px'>fox</span><br/><img src='40x60.bmp'/></p>", 40));
    std::string lines;
    // One more line goes before the endings in each round, from none to 24. As a page holds about
    // eighteen, the floats meet its end at every height, some of them just below it.
    for (int i = 0; i < 25; ++i, lines += "<p>fox</p>")
        for (const std::string last :
             {"<p style='font-size:1.5em'><br/><span style='float:right'>fox</span></p>",
              "<p style='float:right'>fox<span style='float:right'>fox</span><img src='40x60.bmp'/></p>",
              "<div style='float:right'><table><tr><td>fox</td></tr></table>"
              "<p style='padding:2em'>fox</p><p>fox</p></div>"})
            bodies.push_back(lines + last);
    std::string heading = "<p>fox</p><p>fox</p><p style='page-break-after:avoid'>";
    // The same with a heading that grows line by line and may not be parted from a list that may
    // not be broken either.
    for (int i = 0; i < 18; ++i, heading += "fox<br/>")
        bodies.push_back(heading + "fox<span style='float:left'><img src='40x60.bmp'/></span></p>"
                                   "<ul style='page-break-inside:avoid'><li>fox</li><li>fox</li><li>fox</li>"
                                   "<li>fox</li><li>fox</li></ul>");
    for (const std::string& body : bodies)
        EXPECT_EQ(findFault(body), "") << body;
}

// CHAPTERS=5000 tries more of them, and FIRST=3000 leaves those before out.
TEST_F(RandomPages, ShowEachElementOnceAndApart) {
    // Text that isn't a number reads as 0, so CHAPTERS would then try nothing.
    const auto read = [](const char* name, unsigned usual) {
        const char* const text = std::getenv(name);
        return text ? static_cast<unsigned>(std::atoi(text)) : usual;
    };
    // The seed to stop before and not a count: with FIRST=3000 and CHAPTERS=5000, the seeds 3000
    // to 4999 are tried.
    const unsigned end = read("CHAPTERS", 200);
    // Ends at the first chapter with a fault. Its seed is printed, and given as FIRST it starts
    // the next run right there.
    for (unsigned seed = read("FIRST", 0); seed < end && !HasFailure(); ++seed) {
        const std::string body = RandomChapter(seed, seed % 2).write();
        EXPECT_EQ(findFault(body), "") << "chapter " << seed << ":\n" << body;
    }
}

}
}
