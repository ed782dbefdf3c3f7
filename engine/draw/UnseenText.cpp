/*
 * Finds text on a page that a reader would not see. The page is painted into an image of the
 * screen's size, once for each of its slides, LetterInk records what became of the ink of the
 * elements, and findFault turns those pixel counts into a fault. checkLines reads the records of
 * the latest drawing, so drawPage must come before it. Faults that are meant or harmless are then
 * taken away, and what is left is reported as whole words.
 */
#include "engine/draw/UnseenText.h"

#include "engine/book/BookResources.h"
#include "engine/css/CSSStyle.h"
#include "engine/draw/LetterInk.h"
#include "engine/draw/PagePainter.h"
#include "engine/fonts/CZQFontEngine.h"
#include "engine/fonts/GlyphCache.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/HiddenText.h"
#include "engine/model/ListMarker.h"
#include "engine/readers/BaseReader.h"
#include "engine/text/Characters.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <span>

namespace engine {

namespace {

constexpr std::string_view OffPage = "off the page", CutOff = "cut off", Footless = "without feet",
                           InColourBelow = "in the colour of what lies below";

// The first fault that applies wins, so the order counts. With 200 pixels in all, 21 off the page
// are more than a tenth and 20 are not. An empty result means no fault.
std::string_view findFault(const LetterInk::Record& ink) {
    const auto isMuch = [&](int pixels, float share) {
        return static_cast<float>(pixels) > share * static_cast<float>(ink.all);
    };
    if (isMuch(ink.offPage, 0.1f)) return OffPage;
    if (isMuch(ink.cutOff, 0.1f)) return CutOff;
    if (isMuch(ink.onLetters, 0.1f)) return "on other words";
    // A picture may have a dark line just there.
    if (isMuch(ink.pale, 0.4f) && !isMuch(ink.besides, 0.2f)) return InColourBelow;
    if (isMuch(ink.covered, 0.4f)) return "covered";
    // At least half of the feet must be lost: 3 of 5 count, 2 of 5 don't.
    if (ink.lostFeet > 0 && 2 * ink.lostFeet >= ink.feet && ink.besides == 0) return Footless;
    return {};
}

class PageCheck {
public:
    PageCheck(const DocumentLayout& layout, const BasePage& page)
        : layout(layout), reader(layout.getDocument()), page(page) {}

    // A page without slides is drawn once. Its own lines are checked after the first drawing
    // alone, those of the active sub-page after each. The view's slide is changed on the way and
    // put back at the end. found is moved out, so a PageCheck serves for one run.
    std::vector<UnseenText> run() {
        const int slide = page.getView().getSlide(), slides = static_cast<int>(page.getSubPages().size());
        for (int i = 0; i < std::max(slides, 1); ++i) {
            page.getView().setSlide(i);
            drawPage();
            if (i == 0) checkLines(page);
            if (const BasePage* shown = page.getActiveSubPage()) checkLines(*shown);
        }
        page.getView().setSlide(slide);
        return std::move(found);
    }

private:
    struct Letter {
        int index;
        const BaseLabel* block;
        std::string_view fault;
    };

    void drawPage() {
        const PageColours colours = reader.getColours();
        const PageStyle& style = layout.getPageStyle();
        QImage image(style.getScreenWidth(), style.getScreenHeight(), QImage::Format_ARGB32_Premultiplied);
        image.fill(colours.background == -1 ? 0xFFFFFFFF
                                            : 0xFF000000 | static_cast<uint32_t>(colours.background));
        LetterInk output(image);
        const auto fonts = BookResources::getInstance().getFonts();
        PageCanvas canvas{output,  reader, layout, page,
                          colours, *fonts, glyphs, BookResources::getInstance().getPictures()};
        // The output must know the canvas before painting starts, and the canvas is built on the
        // output, so this can't come sooner.
        output.follow(canvas);
        PagePainter(canvas).draw(
            {0, 0, static_cast<float>(image.width()), static_cast<float>(image.height())});
        inks = output.finish();
    }

    // Letters are gathered from all lines before the two wider passes, since words and paragraphs
    // go on from line to line. Those without a fault are kept too, because the passes look at
    // neighbours.
    void checkLines(const BasePage& shown) {
        std::vector<Letter> letters;
        for (const auto& line : shown.getLines()) {
            const size_t start = letters.size();
            const bool isWide = shown.isLineInInteractiveBlock(*line);
            for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); ++i) {
                const BaseElement* element = reader.getElement(i);
                const Rect place = line->getPlace(i);
                if (!element || !isToBeSeen(*element, place)) continue;
                const std::string_view fault = findFaultOf(*element, place);
                const bool isMeant =
                    (fault == OffPage || fault == CutOff) && (isWide || isOnlyForTheVoice(*element));
                letters.push_back({i, element->getBlock(), isMeant ? std::string_view() : fault});
            }
            // The span holds this line's letters alone and is used at once, because the next
            // push_back may move them.
            forgiveFeet({letters.begin() + static_cast<std::ptrdiff_t>(start), letters.end()});
            if (const ListMarker* marker = line->getListMarker())
                for (size_t i = 0; i < marker->getPlaces().size(); ++i)
                    checkMarker(*marker->getElements()[i], marker->getPlaces()[i]);
        }
        forgiveLines(letters);
        forgiveFillers(letters);
        report(letters);
    }

    // Letters that show as one with the one before them have no room of their own.
    std::string_view findFaultOf(const BaseElement& element, const Rect& place) const {
        // No record means that nothing was painted for the element, which is a fault if its place
        // has a width.
        const auto ink = inks.find(&element);
        if (ink != inks.end()) return findFault(ink->second);
        return place.width() > 0 ? "not drawn" : std::string_view();
    }

    bool isToBeSeen(const BaseElement& element, const Rect& place) {
        const char32_t character = getCharacter(element);
        if (!element.isText() || isSpaceChar(character) || isInvisible(character)) return false;
        if (hidden.contains(element)) return false;
        // Scanned pages have such a text above their picture, to be searched and copied.
        const CSSStyle* style = element.getLabel() ? element.getLabel()->getComputedStyle() : nullptr;
        // Transparent text is passed over only where it lies on a picture; elsewhere it is checked
        // like the rest.
        return !style || !style->hasTransparentText() || !isOnPicture(place);
    }

    static bool isOnlyForTheVoice(const BaseElement& element) {
        const BaseLabel* label = element.getLabel();
        while (label && !(label->getComputedStyle() && label->getComputedStyle()->isOutOfSight()))
            label = label->getParent();
        return label;
    }

    // Goes by the lower left corner of the place, and looks at lines of the page itself that begin
    // with an image.
    bool isOnPicture(const Rect& place) const {
        return std::ranges::any_of(page.getLines(), [&](const auto& line) {
            const BaseElement* first = reader.getElement(line->getStartElementIndex());
            return first && first->getType() == ElementType::Image &&
                   line->getPlace(line->getStartElementIndex()).contains({place.left, place.bottom});
        });
    }

    // Goes straight to found, past the allowances made for letters in lines, with just the
    // marker's character as text.
    void checkMarker(const BaseElement& element, const Rect& place) {
        const std::string_view fault =
            isToBeSeen(element, place) ? findFaultOf(element, place) : std::string_view();
        if (fault.empty()) return;
        found.push_back({{}, fault});
        appendUtf8(getCharacter(element), found.back().text);
    }

    // Some letters just touch what lies below their line. Boxes that are too low cut many.
    static void forgiveFeet(std::span<Letter> line) {
        // Up to two such letters in a line are let off; with three, all of them stay.
        constexpr int few = 2;
        const auto isFootless = [](const Letter& letter) { return letter.fault == Footless; };
        if (std::ranges::count_if(line, isFootless) > few) return;
        for (Letter& letter : line)
            if (isFootless(letter)) letter.fault = {};
    }

    // A border or the edge of a picture may go through one letter of a word.
    void forgiveLines(std::vector<Letter>& letters) const {
        const auto isPale = [](const Letter& letter) { return letter.fault == InColourBelow; };
        const auto isNext = [&](const Letter& one, const Letter& next) {
            const BaseElement* element = reader.getElement(next.index);
            return next.index == one.index + 1 && !element->followsSpace() &&
                   element->getLabel() == reader.getElement(one.index)->getLabel();
        };
        for (size_t i = 0; i < letters.size(); ++i) {
            const Letter* before = i > 0 && isNext(letters[i - 1], letters[i]) ? &letters[i - 1] : nullptr;
            const Letter* after =
                i + 1 < letters.size() && isNext(letters[i], letters[i + 1]) ? &letters[i + 1] : nullptr;
            // A letter needs a neighbour in the same word to be let off, so a word of one letter
            // stays at fault. Clearing it doesn't change the verdict on the next letter, since
            // neither neighbour was pale.
            const bool isAlone =
                (before || after) && !(before && isPale(*before)) && !(after && isPale(*after));
            if (isPale(letters[i]) && isAlone) letters[i].fault = {};
        }
    }

    // Some Chinese books indent their paragraphs by characters in the colour of the page.
    static void forgiveFillers(std::vector<Letter>& letters) {
        // Looks at the start of each block: two pale letters before one that isn't pale are let
        // off, five are not. A block that is pale to its end keeps its faults.
        constexpr int mostFillers = 4;
        for (auto start = letters.begin(); start != letters.end();) {
            const auto isElsewhere = [&](const Letter& letter) { return letter.block != start->block; };
            const auto end = std::find_if(start, letters.end(), isElsewhere);
            const auto text =
                std::find_if(start, end, [](const Letter& letter) { return letter.fault != InColourBelow; });
            if (text != end && text - start <= mostFillers)
                for (auto filler = start; filler != text; ++filler)
                    filler->fault = {};
            start = end;
        }
    }

    // Whole words, though only some of their letters are at fault.
    void report(const std::vector<Letter>& letters) {
        // Equal faults at most 8 letters apart become one entry: at positions 3 and 9 they do, at
        // 3 and 12 they don't. The search goes on behind the last, so a different fault between
        // them gets no entry of its own.
        constexpr int wordsLength = 8;
        for (auto first = letters.begin(); first != letters.end(); ++first) {
            if (first->fault.empty()) continue;
            auto last = first;
            for (auto next = first; next != letters.end() && next - last <= wordsLength; ++next)
                if (next->fault == first->fault) last = next;
            found.push_back({textOf(first->index, last->index), first->fault});
            first = last;
        }
    }

    // Walks over all elements in between, so letters that are not at fault are in the text as
    // well.
    std::string textOf(int first, int last) const {
        std::string text;
        for (int i = first; i <= last; ++i) {
            const BaseElement* element = reader.getElement(i);
            if (element && element->followsSpace() && i > first) text += ' ';
            if (element && element->isText()) appendUtf8(getCharacter(*element), text);
        }
        return text;
    }

    const DocumentLayout& layout;
    const BaseReader& reader;
    const BasePage& page;
    // Kept from drawing to drawing, so a later slide can use the glyphs of an earlier one.
    GlyphCache glyphs;
    HiddenText hidden;
    // Looked up by element, and replaced by each drawing.
    LetterInk::Records inks;
    std::vector<UnseenText> found;
};

}

std::vector<UnseenText> findUnseenText(const DocumentLayout& layout, int index) {
    const BasePage* page = layout.getPage(index);
    return page ? PageCheck(layout, *page).run() : std::vector<UnseenText>();
}

}
