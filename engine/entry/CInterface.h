#pragma once

#include "engine/base/Geometry.h"
#include "engine/canvas/BitmapTarget.h"
#include "engine/entry/PageInfo.h"
#include "engine/entry/RenderedBitmap.h"
#include "engine/fonts/FontRegistry.h"
#include "engine/readers/BaseReader.h"
#include "engine/readers/CEBookParams.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class IResourceReader;

// What the entry functions answer where they don't answer yes or no; drawing also has the codes of
// RenderResult.
enum EntryResult : int {
    EntryDone = 0,
    NoSuchDocument = 4001,
    NoBlockPage = 5030, // the block was laid out to no page
    NoPageObject = 6004,
    NoSuchBlock = 6005,
};

// How renderHtmlString lays a text out.
struct TextFrame {
    int width = 0;
    int height = 0;       // 0: as high as the text
    int charsPerLine = 0; // 0: as many as the reader's type size allows
    float left = 0;       // the margin on both sides
    float top = 0;
    float bottom = 0;
    float lineSpacing = 1;
};

// The engine as programs see it: what doesn't depend on the kind of book. Any thread may call any function;
// points, rectangles and sizes are in pixels of the page, element ranges include both ends.
class CInterface {
public:
    // Before a book is opened. The reader stays the program's; with none given, the one before stays.
    bool initContext(IResourceReader* reader);
    // Closes the book. Calls that still run on other threads end on what they hold.
    void destroyContext();
    bool setHyphenResourcePath(const std::string& folder);

    // Call it after changes to the application's page style: they hold from here on.
    void resetLayout();
    // Ends the layout that runs, if there is one, so that nobody waits for a page count that is no longer
    // wanted. Its caller gets no pages.
    void cancelLayout();
    // 0xRRGGBB each, or -1 for the book's own.
    void resetColors(int background, int foreground);
    // A file of the book or on disk. Through the program's resource reader it answers no pages of text.
    bool readResourceData(const std::string& path, std::string& data, bool throughResourceReader = false);

    // Or why the file can't be opened: an OpenResult. Flag 1 only counts; the pages are laid out again when
    // one is drawn.
    int getPageCount(const CEBookParams& params, int layoutFlag);
    // Whether the file's pages have been laid out for drawing.
    bool isPageLayoutReady(const CEBookParams& params);
    // These two answer from pages counted or drawn before.
    bool getLayoutInfo(const CEBookParams& params, PageInfo& info);
    int getPageIndexByElementIndex(const CEBookParams& params, int elementIndex, float shareAbove = 0);

    // Draws over what the bitmap shows. The page type has the PageFlags. An EntryResult or RenderResult.
    int drawPage(const CEBookParams& params, BitmapTarget& bitmap, int& pageType, int animationTime = -1);
    // A text of its own, plain or XHTML, drawn on white.
    int renderHtmlString(std::string_view text, bool isHtml, const TextFrame& frame, RenderedBitmap& bitmap);
    // A wide table or a code block of a page, as wide as it needs.
    int renderInteractiveBlock(const CEBookParams& params, int blockIndex, RenderedBitmap& bitmap);

    // The first one keeps the slot's font when there is one. False without a path.
    bool registerFont(const std::string& name, const std::string& path, FontSlot slot);
    bool setCurrentFont(const std::string& name, const std::string& path, FontSlot slot);

    void setBig5EncodingEnabled(bool enabled);
    // Unit by unit; direction 0 to traditional, 1 to simplified characters.
    std::u16string convertChineseString(std::u16string text, int direction);

    // Selection. A point beside the text selects the nearest element.
    bool getSelectedRects(const CEBookParams& params, Point first, Point second, std::vector<Rect>& rects);
    // The word at the point, and its elements.
    bool getSelectedRectsAtPoint(const CEBookParams& params, Point point, PageRange& range,
                                 std::vector<Rect>& rects);
    bool getSelectedRectsByIndex(const CEBookParams& params, int first, int last, std::vector<Rect>& rects);
    bool getSelectedElementLocation(const CEBookParams& params, Point first, Point second, int& start,
                                    int& end);
    // -1 when there is none.
    int getElementIndexByPoint(const CEBookParams& params, Point point);
    bool getPageStartEndIndex(const CEBookParams& params, int& start, int& end);
    bool getPageRange(const CEBookParams& params, PageRange& range);

    // Text. Pictures and breaks count as spaces; pronunciations above the text are left out.
    bool getContentByRange(const CEBookParams& params, int first, int last, std::u16string& text);
    // Appends.
    bool getSelectedContent(const CEBookParams& params, int first, int last, std::u16string& text);
    // The number of hits reported, or -1 when the file can't be opened.
    int searchText(const CEBookParams& params, const SearchRequest& request, const SearchCallback& report);
    // For reading aloud: from the element on to the paragraph's end, or back to its start. When isFirst is
    // set, a sentence that began on the page before is taken whole. Only for files whose pages are known.
    bool getParagraph(const CEBookParams& params, int elementIndex, bool isFirst, bool searchForward,
                      int maximumLength, std::u16string& text, PageRange& range);

protected:
    CInterface() = default;
    ~CInterface() = default;
};

}
