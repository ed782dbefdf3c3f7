#pragma once

#include "engine/base/Geometry.h"
#include "engine/layout/PageLine.h"

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

class BaseElement;
class BaseLabel;
class BaseReader;
class BasePage;
class CGalleryPage;
class CSSStyle;
struct PageColours;

using PageList = std::vector<std::unique_ptr<BasePage>>;

// What a page holds besides plain text; reported to the caller as the page's type.
enum PageFlag : int {
    PageFullScreenImage = 1,
    PageCover = 2,
    PageBleedTop = 4,
    PageBleedBottom = 8,
    PageGallery = 16,
    PageAudio = 32,
    PageVideo = 64,
    PageCodeBlock = 128,
    PageWideTable = 256,
    PageAcrossImage = 512,
    PageAnimatedImage = 1024,
    PageAnimatedBox = 2048,
    PageAnswers = 4096,
};

// A box to paint: the whole box of a label (wholeBox) or one line's piece of an inline label.
struct BoxRecord {
    Rect rect;
    BaseLabel* label = nullptr;
    bool wholeBox = false;
    bool wide = false;
    int sharedSides = 0; // a bit for each side where the line of a neighbour stands instead of its own
};

struct InteractiveBlock {
    enum Kind { WideTable = 1, CodeBlock = 2 };
    Rect icon;
    int kind = WideTable;
    int tableWidth = 0;
    BaseLabel* label = nullptr;
};

struct VideoRecord {
    Rect rect;
    std::string source;
    std::string secondSource;
    bool flags[3] = {};
    int elementIndex = -1;
};

struct AnimatedImageRecord {
    Rect rect;
    std::string path;
    int elementIndex = -1;
};

// The covers over an answer, one for each line that shows a part of it.
struct AnswerCover {
    BaseLabel* label = nullptr;
    std::vector<Rect> rects;
    bool shown = true;
    uint32_t colour = 0;
};

// What of a page is seen just now. Threads may turn it on while others draw the page.
class PageView {
public:
    // Of the page's gallery.
    int getSlide() const { return slide; }
    void setSlide(int index) { slide = index; }
    // Milliseconds; negative at rest.
    int getAnimationTime() const { return animationTime; }
    void setAnimationTime(int time) { animationTime = time; }
    bool isAnswerOpen(int index) const;
    void toggleAnswer(int index);

private:
    std::atomic<int> slide = 0;
    std::atomic<int> animationTime = -1;
    mutable std::mutex mutex; // guards the answers
    std::set<int> openAnswers;
};

struct ElementRange {
    int first = -1;
    int last = -1;
};

// What a line has of a label.
struct LinePart : ElementRange {
    const PageLine* line = nullptr;

    Rect getPlace(int element) const { return line->getPlace(element); }
    bool endsWithHyphen() const { return line->isHyphenated() && last == line->getEndElementIndex(); }
};

// A label as far as it reaches a page. The page owns its nodes.
struct PageNode {
    BaseLabel* label = nullptr;
    const PageNode* parent = nullptr;
    Rect box;
    int sharedSides = 0;      // of the box, as its record has them
    std::optional<Rect> clip; // what it holds shows only in there
    std::vector<PageNode*> children;
    std::vector<LinePart> parts; // in order
    std::vector<BoxRecord> boxRecords;
    std::vector<PageLine*> lines;
    bool isUnderText = false; // and under the boxes that hold it: a page's picture in a negative layer
};

// One laid-out page: lines, the records that drawing and taps need, and once described, its tree of labels.
class BasePage {
public:
    BasePage();
    ~BasePage();
    BasePage(const BasePage&) = delete;
    BasePage& operator=(const BasePage&) = delete;

    const std::vector<std::unique_ptr<PageLine>>& getLines() const { return lines; }
    int getLineCount() const { return static_cast<int>(lines.size()); }
    PageLine& addLine();
    // Null for an index out of range.
    PageLine* getLine(int index) const;
    // How much stands on the page. What was added since then can be taken away again.
    struct Extent {
        int lines = 0;
        size_t boxRecords = 0;
        size_t interactiveBlocks = 0;
        size_t subPages = 0;
        int flags = 0;
    };
    Extent getExtent() const;
    void shrinkTo(const Extent& extent);
    // What was added since then.
    void moveSince(const Extent& extent, float dx, float dy);
    // Into the order of their elements; cells that span rows are placed out of it.
    void sortLines();
    // Moves the lines from the index on to the end of another page.
    void moveLinesTo(BasePage& target, int firstIndex);
    // Of all lines and boxes.
    void zoom(const TransformMatrix& matrix);

    // Of the lines from one index to another, or to the last line.
    Rect getBounds(int firstLine = 0, int lastLine = -1) const;
    // The index of the line that holds the element; -1 when none does.
    int findLineByElementIndex(int elementIndex) const;
    // The indexes of those that hold any of the range; -1 when none do.
    struct LineRange {
        int first = -1;
        int last = -1;
    };
    LineRange findLinesForRange(int first, int last) const;

    // With those of its gallery; -1 for a page without any.
    ElementRange getElementRange() const;

    int getPageType() const { return flags | lineFlags; }
    void addPageFlags(int bits) { flags |= bits; }
    bool isClosed() const { return closed; }
    // Its lines stay where they are now. When they change after all, the page is open again.
    void close() { closed = true; }
    // Finds what it holds, and the tree of its labels: once, for whoever comes first to draw it or to look at
    // it. Most pages are only counted.
    void describe(const BaseReader& reader, const BaseLabel& root);

    // On a page that is only counted nothing but its lines' elements matters.
    void forgetPlaces();

    // Sub-pages: the pictures of a gallery, one of which shows.
    const std::vector<std::unique_ptr<CGalleryPage>>& getSubPages() const { return subPages; }
    CGalleryPage& addSubPage(std::unique_ptr<CGalleryPage> page);
    // The whole gallery of another page, at the same place.
    void takeGallery(BasePage& source);
    CGalleryPage* getActiveSubPage() const;
    // Registers a picture of the gallery; the frame becomes that of the least tall one.
    void addGalleryImage(const Rect& rect);
    bool hitTestActiveBlock(float x, float y) const;
    const Rect& getGalleryArea() const { return galleryArea; }
    void setGalleryArea(const Rect& rect) { galleryArea = rect; }
    const Rect& getGalleryFrame() const { return galleryFrame; }
    const Rect& getIndicatorArea() const { return indicatorArea; }
    void setIndicatorArea(const Rect& rect) { indicatorArea = rect; }

    const std::vector<BoxRecord>& getBoxRecords() const { return boxRecords; }
    std::vector<BoxRecord>& getBoxRecords() { return boxRecords; }
    void addBoxRecord(const Rect& rect, BaseLabel* label, bool wholeBox, bool wide);
    // Widest first, so that outer boxes are painted before inner ones.
    void sortBoxRecords();

    const std::vector<InteractiveBlock>& getInteractiveBlocks() const { return interactiveBlocks; }
    void addInteractiveBlock(const InteractiveBlock& block) { interactiveBlocks.push_back(block); }
    bool isLineInInteractiveBlock(const PageLine& line) const;

    const std::vector<VideoRecord>& getVideoRecords() const { return videoRecords; }
    const std::vector<AnimatedImageRecord>& getAnimatedImageRecords() const { return animatedImages; }
    // In the colours of now.
    std::vector<AnswerCover> getAnswerCovers(const PageColours& colours) const;
    PageView& getView() const { return view; }

    // Whether the page shows nothing but spaces.
    bool isBlank(const BaseReader& reader) const;

    // The tree of labels.
    PageNode* getRootNode() const { return rootNode; }
    // Null for a label that hides nothing of what it holds.
    const Rect* getClipRect(const BaseLabel* label) const;

private:
    void noteContents(const BaseReader& reader, const PageLine& line);
    void noteElement(const BaseElement& element, int index, const PageLine& line);
    void addAnswerCovers(const BaseReader& reader, const PageLine& line);
    void buildLabelTree(const BaseReader& reader, const BaseLabel& root);
    PageNode& nodeFor(BaseLabel* label, const BaseLabel& root);
    void addElementsToTree(const BaseReader& reader, const BaseLabel& root, PageLine& line);

    std::vector<std::unique_ptr<PageLine>> lines;
    std::vector<BoxRecord> boxRecords;
    std::vector<InteractiveBlock> interactiveBlocks;
    Rect galleryArea;
    Rect galleryFrame;
    Rect indicatorArea;
    std::vector<std::unique_ptr<CGalleryPage>> subPages;
    bool closed = false;
    int flags = 0;
    std::once_flag described; // what follows
    int lineFlags = 0;        // what the lines hold
    std::vector<VideoRecord> videoRecords;
    std::vector<AnimatedImageRecord> animatedImages;
    std::unordered_map<const BaseLabel*, PageNode> nodes;
    PageNode* rootNode = nullptr;
    mutable PageView view;
    std::vector<AnswerCover> answerCovers;
};

// How the label's own transform moves what stands in it, at that time of its animation; nothing when it
// doesn't.
std::optional<TransformMatrix> findTransform(const PageNode& node, int animationTime);
// The same for a line and all labels around it.
TransformMatrix findTransform(const PageLine& line, int animationTime);

}
