// Texts and blocks drawn into pictures of their own.

#include "engine/base/Attempt.h"
#include "engine/draw/IBookRender.h"
#include "engine/entry/Application.h"
#include "engine/entry/BookCache.h"
#include "engine/entry/CInterface.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <limits>

namespace engine {

namespace {

// What has no height of its own is laid out on a page that ends nowhere near.
constexpr int openHeight = 10;
constexpr int openWidth = 10; // in pages too
constexpr uint32_t white = 0xFFFFFF;

// What the lines of a page cover.
Rect findTextArea(const BasePage& page) {
    // Left and top start at the far end so that the first line replaces them. Right and bottom
    // start at 0, so they can't become negative.
    constexpr float far = std::numeric_limits<float>::max();
    Rect area{far, far, 0, 0};
    for (const auto& line : page.getLines()) {
        const Rect& rect = line->getRect();
        area = {std::min(area.left, rect.left), std::min(area.top, rect.top),
                std::max(area.right, rect.right), std::max(area.bottom, rect.bottom)};
    }
    // Without lines the starting values would still stand, with left and top beyond any page, so
    // an empty rectangle is answered instead.
    return page.getLines().empty() ? Rect{} : area;
}

// Rounds up, so that a last column covered in part still gets its pixel, and caps while the length
// is still a float, since converting one that is too large for an int is undefined. Zero, negative
// lengths and NaN give 0.
int toPixels(float length, int most) {
    return length > 0 ? static_cast<int>(std::min(std::ceil(length), static_cast<float>(most))) : 0;
}

int bytesPerPixel(const RenderedBitmap& bitmap) { return bitmap.pixelFormat == PixelFormat::Rgb16 ? 2 : 4; }

// The bitmap's pixel format must be set before the call, as the row size and the fill depend on
// it. Sizes below 1 become 1, so there is a pixel to draw on even for an empty text.
void allocate(RenderedBitmap& bitmap, int width, int height, uint32_t colour) {
    bitmap.width = std::max(width, 1);
    bitmap.height = std::max(height, 1);
    // Rows are padded to whole groups of four bytes: 3 pixels of 2 bytes take 6, rounded up to 8.
    bitmap.rowBytes = (bitmap.width * bytesPerPixel(bitmap) + 3) / 4 * 4;
    uint32_t pixels = 0xFF000000 | colour;
    if (bitmap.pixelFormat == PixelFormat::Rgb16) {
        // Keeps the upper 5, 6 and 5 bits of red, green and blue, so 0xFF0000 becomes 0xF800. The
        // pixel is then doubled, because the fill below writes four bytes at a time, which is two
        // pixels here.
        const uint32_t pixel = (colour >> 8 & 0xF800) | (colour >> 5 & 0x7E0) | (colour >> 3 & 0x1F);
        pixels = pixel << 16 | pixel;
    }
    bitmap.pixels.resize(static_cast<size_t>(bitmap.rowBytes) * static_cast<size_t>(bitmap.height));
    // The row size is a multiple of four, so the last copy ends exactly at the end of the buffer.
    for (size_t i = 0; i < bitmap.pixels.size(); i += sizeof pixels)
        std::memcpy(&bitmap.pixels[i], &pixels, sizeof pixels);
}

int drawFirstPage(const DocumentLayout& layout, RenderedBitmap& bitmap, int galleryImageIndex,
                  bool clipToContent) {
    // The target points into the bitmap's own buffer, so that must not be resized until the
    // drawing is done.
    BitmapTarget pixels{bitmap.width, bitmap.height,       bitmap.pixelFormat, bitmap.rowBytes,
                        96,           bitmap.pixels.data()};
    RenderTarget target;
    target.bitmap = &pixels;
    target.clip = {0, 0, static_cast<float>(bitmap.width), static_cast<float>(bitmap.height)};
    target.clipToContent = clipToContent;
    return Application::getInstance().getBookRender()->drawPage(&layout, target, {0, galleryImageIndex});
}

// Takes columns off the left side by copying the rest into a new bitmap. A count that would remove
// nothing or the whole width leaves the bitmap as it is.
void cutOffLeft(RenderedBitmap& bitmap, int columns) {
    if (columns <= 0 || columns >= bitmap.width) return;
    RenderedBitmap rest{bitmap.pixelFormat};
    allocate(rest, bitmap.width - columns, bitmap.height, white);
    const size_t size = static_cast<size_t>(rest.width * bytesPerPixel(rest));
    // Copied row by row, since the padding changes with the width: 5 pixels of 2 bytes have rows
    // of 12 bytes, and after a cut of 2 columns the remaining 3 have rows of 8.
    for (int row = 0; row < rest.height; ++row)
        std::memcpy(
            &rest.pixels[static_cast<size_t>(row * rest.rowBytes)],
            &bitmap.pixels[static_cast<size_t>(row * bitmap.rowBytes + columns * bytesPerPixel(bitmap))],
            size);
    bitmap = std::move(rest);
}

// Works on its own copy of the style, so the application's style keeps its size and margins.
PageStyle makePageStyle(const TextFrame& frame, PageStyle style) {
    const float fontSize = style.getFontSize();
    const int width = frame.width > 0 ? frame.width : style.getScreenWidth();
    style.setScreenWidth(width);
    style.setScreenHeight(frame.height > 0 ? frame.height : openHeight * style.getScreenHeight());
    style.setMarginHorizontal(frame.left);
    style.setMarginTop(frame.top);
    style.setMarginBottom(frame.bottom);
    style.setVerticalSpaceFactor(frame.lineSpacing);
    // A frame 600 wide with margins of 20 and type of 20 has room for (600 - 40) / 20 = 28
    // characters. Margins wider than the frame give a negative number, which is raised to 1 below.
    const int fitting =
        fontSize > 0 ? static_cast<int>((static_cast<float>(width) - 2 * frame.left) / fontSize) : 1;
    style.setNumberOfCharsOneLine(frame.charsPerLine > 0 ? frame.charsPerLine : std::max(fitting, 1));
    return style;
}

}

// Lays the text out in a reader of its own, measures what the lines of the first page cover, and
// draws that page into a bitmap of the size asked for or measured. Later pages aren't drawn.
int CInterface::renderHtmlString(std::string_view text, bool isHtml, const TextFrame& frame,
                                 RenderedBitmap& bitmap) {
    Application& application = Application::getInstance();
    PageStyle shared = application.getAppliedPageStyle();
    PageStyle style = makePageStyle(frame, shared);
    CEBookParams params({}, isHtml ? BookType::Epub : BookType::Text);
    params.setPageStyle(&style);
    params.setNoCache(true);
    // XHTML without a body tag is wrapped into a document. Plain text goes to the reader as it
    // came, without the wrapping.
    const std::string document = containsIgnoreCase(text, "<body")
                                     ? std::string(text)
                                     : "<html><body>" + std::string(text) + "</body></html>";
    if (isHtml)
        params.setBuffer(document);
    else
        params.setHtmlString(text);

    auto reader = application.getBookCache()->getReader(params);
    if (!reader) return NoSuchDocument;
    reader->restyle();
    DocumentLayout layout(*reader);
    layout.run();
    if (layout.getPages().empty()) return NoPages;
    // The colours of a dark page can't be read on white.
    if (reader->getColours().isInverted) style.setColors(-1, -1);

    const Rect area = findTextArea(*layout.getPages().front());
    const float margin = shared.getMarginHorizontal();
    // The measured sizes count from the page's left and top edge, and the space behind the text
    // comes from the application's margins, not the frame's. They serve only where the frame
    // leaves a size open.
    const int right = toPixels(area.right + margin, openWidth * style.getScreenWidth());
    const int bottom = toPixels(area.bottom + shared.getMarginBottom(), 2 * style.getScreenHeight());
    allocate(bitmap, frame.width > 0 ? frame.width : right, frame.height > 0 ? frame.height : bottom, white);
    const int result = drawFirstPage(layout, bitmap, -1, true);
    // The page is drawn from its own left edge first and trimmed afterwards. Text from 50 to 300
    // with a margin of 20 gets a bitmap 320 wide; 30 columns are cut, which leaves 290, the text
    // and a margin on both sides.
    if (frame.width <= 0) cutOffLeft(bitmap, toPixels(std::floor(area.left - margin), right));
    return result;
}

int CInterface::renderInteractiveBlock(const CEBookParams& params, int blockIndex, RenderedBitmap& bitmap) {
    const LaidOutReader document = Application::getInstance().getBookCache()->getLaidOutReader(params);
    if (!document) return NoSuchDocument;
    const BasePage* page = document.getPage(params.getPageIndex());
    if (!page) return NoSuchPage;
    const auto& blocks = page->getInteractiveBlocks();
    if (blockIndex < 0 || blockIndex >= static_cast<int>(blocks.size())) return NoSuchBlock;
    BaseLabel* label = blocks[static_cast<size_t>(blockIndex)].label;
    if (!label) return NoSuchBlock;

    // A copy: the block gets a page ten times as high, while the layout of the book keeps its
    // style and its pages.
    PageStyle style = document.getLayout()->getPageStyle();
    style.setScreenHeight(openHeight * style.getScreenHeight());
    DocumentLayout block(*document, style);
    block.run(label);
    if (block.getPages().empty()) return NoBlockPage;

    const BasePage& blockPage = *block.getPages().front();
    // Lines tell only part of the width. The last element of a line and the boxes may reach
    // further right, so both widen the area before the bitmap is measured.
    Rect area = findTextArea(blockPage);
    for (const auto& line : blockPage.getLines())
        if (line->getEndElementIndex() >= line->getStartElementIndex())
            area.right = std::max(area.right, line->getPlace(line->getEndElementIndex()).right);
    for (const BoxRecord& box : blockPage.getBoxRecords())
        area.right = std::max(area.right, box.rect.right);
    const int colour = style.getBackgroundColor();
    // Limited to ten screens: on a screen 800 wide, a table that needs 9000 is drawn 8000 wide.
    // The height limit is the style's, which has been made ten pages already.
    const int width = toPixels(area.right + style.getMarginHorizontal(), openWidth * style.getScreenWidth());
    const int height = toPixels(area.bottom + style.getMarginBottom(), style.getScreenHeight());
    const uint32_t paper = colour == -1 ? white : static_cast<uint32_t>(colour);
    // The bitmap may reach ten screens in both directions, a hundred times a page, so the
    // allocation runs inside attempt and its failure is answered as PageFailed.
    if (!attempt(params.getFilePath(), [&] { allocate(bitmap, width, height, paper); })) return PageFailed;
    return drawFirstPage(block, bitmap, params.getGalleryImageIndex(), false);
}

}
