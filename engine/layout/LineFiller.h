#pragma once

#include "engine/layout/ImageFit.h"
#include "engine/layout/InlineText.h"
#include "engine/layout/LineTypes.h"

#include <optional>
#include <utility>
#include <vector>

namespace engine {

class BaseReader;

// Pictures, drawings, videos and form controls.
inline bool isBox(ElementType type) {
    return type != ElementType::None && type != ElementType::Text && type != ElementType::Br &&
           type != ElementType::Hr;
}

// How far a text's own baseline lies below the line's.
float textShift(const InlineRun& run);
float findTextShift(BaseLabel* label);

// Fills one line: places elements from the left until one doesn't fit, chooses where the line ends, and
// aligns what it holds.
class LineFiller {
public:
    struct Options {
        bool mayOverflow = false;       // horizontally: a marker beside its item, lines of fixed pages
        std::optional<float> rightMost; // a line that would reach further is not laid
        bool anyHeight = false;         // lines of positioned boxes on fixed pages
        std::optional<int> textAlign;   // whatever the style says
    };

    LineFiller(InlineText& text, const PageRoom& page, const LineRequest& request, Options options)
        : text(text), page(page), request(request), area(request.area), options(options) {}

    LaidLine fill(int first, int last);

private:
    enum class Placed { Yes, No, LineFull };

    // What lowers the line's baseline: a run's text, a box, a ruby, or a break that stands alone.
    struct Claim {
        int index;
        float baseline;
        const InlineRun* text = nullptr;
    };

    float findParagraphStart() const; // LineIndent.cpp
    void startRun(const InlineRun& next);
    float baselineOf(const InlineRun& textRun) const;
    bool isTooLow(float y) const;
    Placed place(int index);
    bool leavesNoRoomForWords(int index) const;
    bool leavesNoRoomForBox(int index);
    float frameBefore(int index) const;
    float frameAfter(int index, float right) const;
    void claimBaseline(int index);
    void placeText(int index);
    int placeLettersBehind(int index);
    void placeBox(int index);
    ImageSize measureBox(const BaseElement& element) const;
    // Answers what follows: the same index for one that is too wide, -1 for one too high.
    int placeRuby(int index);
    int findRubyBreak(int from, int end);

    // Where the line ends: LineEnds.cpp.
    void breakLine(int overflowing);
    bool canSqueeze(int overflowing, float overflow) const;
    int findSign(int overflowing);
    bool closesWord(int index) const;
    int chooseBreak(int overflowing);
    int chooseCodeBreak(int overflowing) const;
    float widthOfHyphen(int index) const;
    bool hasRoomForHyphen(int index) const;
    LineEnd endBeforeWhole() const;
    bool keepsWords() const;
    int hyphenate(int lineEnd, int overflowing);
    bool isFollowedByMore(int wordEnd, int overflowing);
    int hyphenateWord(int wordStart, int overflowing);
    bool canBreakAfter(int index);

    // Once it is known what it holds. What follows settleHeights is in LineAlign.cpp.
    void findBaseline();
    void settleHeights();
    float findRightEdge(int end) const;
    bool isBoxWithWidth(int index) const;
    bool isRowOfBoxes(int end) const;
    void align();
    void shift(float room, int last);
    float findBlankEnd(int end) const;
    void justify(float room, int last, bool squeezing);
    void squeeze(float overflow, int last);
    void applyOffsets();
    static const BaseLabel* findMoved(const BaseLabel* label);
    Point findOffset(const BaseLabel& moved, int from, int to) const;
    void measureSides(int last);
    void orderByDirection(); // LineOrder.cpp
    bool isFixedGap(int index);
    bool hasTooFewWords(const std::vector<int>& gaps, float room) const;
    float hangingPart(int index) const;
    void moveFrom(int first, int last, float dx);

    InlineText& text;
    const PageRoom& page;
    const LineRequest& request;
    Rect area;
    Options options;

    LaidLine line;
    int first = 0;
    int last = 0;
    const InlineRun* run = nullptr;
    float x = 0;
    float runBaseline = 0; // of the current run's text, if nothing on the line is taller
    std::vector<Claim> claims;
    const InlineRun* claimingRun = nullptr; // the last one whose text has a claim
    int wholeBoxes = -1;                    // the end of the last box in the line that isn't parted
    float baseline = 0;
    float lowestBox = 0;
    int previous = -1; // the element to kern with
    bool afterRuby = false;
    bool wasBroken = false;
    std::vector<std::pair<int, float>> squeezable; // punctuation, and the blank that it can give up
};

}
