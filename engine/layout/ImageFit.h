#pragma once

#include "engine/layout/LineTypes.h"
#include "engine/model/BaseElement.h"

#include <optional>

namespace engine {

class BaseReader;
class CFormElement;
class CSSStyle;
class CSVGLabel;
class GlyphTables;
class ImageElement;
class PageStyle;
class VideoElement;
struct InlineRun;

using ImageSize = Size;

// The page that pictures are fitted to.
struct PageRoom {
    float width = 0;
    float height = 0;
    float contentWidth = 0;
    float contentHeight = 0;
    float pictureScale = 1; // the page's pixels for one of a picture

    static PageRoom of(const BaseReader& document, const PageStyle& style);
};

// The room that is left for a picture, and how hard to try.
struct ImageRoom {
    float width = 0;
    float height = 0;
    bool mustFit = false;     // a next page would offer no more
    bool isInline = false;    // it stands in a line of text
    bool mayEnlarge = false;  // up to three times its size
    bool ignoreWidth = false; // the declared one
    bool isOpen = false;      // it will be as wide as what it holds: shares of it tell nothing
    float sideEdges = 0;      // what the picture's own edges have taken of the width

    // Percentages count from it.
    float wholeWidth() const { return isOpen ? 0 : width + sideEdges; }
};

// The image is alone in its block, or between blocks.
bool isStandaloneImage(const BaseElement& element);
// Cover, full-screen or across-page; Plain for any other image.
LineKind getPageImageKind(const BaseElement& image);

// What a picture's own margins, borders and paddings take at each side of it. One that is a block has them
// from its box. Margins that were made for a wide page are left out.
struct PictureEdges {
    float left = 0, top = 0, right = 0, bottom = 0;
    float topFrame = 0; // without the margin
};
PictureEdges findPictureEdges(const BaseElement& image, float roomWidth);

// Of a picture or a film, for drawing: in whole numbers; none for one that can't be read. They may exceed the
// room: then the picture is worth more on the next page.
std::optional<ImageSize> fitImage(const BaseElement& image, const CSSStyle& style, const PageRoom& page,
                                  const ImageRoom& room);
// One so high that nobody could read it on a single page, as in comics that are scrolled, is as wide as the
// room and goes on over pages. None for others, and where its book says how high it is.
std::optional<ImageSize> fitStrip(const ImageElement& image, const CSSStyle& style, const PageRoom& page,
                                  float roomWidth);
// In place of a picture that can't be read stands its alternative text.
ImageSize fitAltText(const ImageElement& image, const CSSStyle& style, GlyphTables& fonts, float roomWidth);
// The shorter side of its icon is as long as the letters are high.
ImageSize fitControl(const CFormElement& control, float fontSize, const PageRoom& page,
                     const ImageRoom& room);

// One that doesn't say how high it is, or wants all the room, is as high as it needs.
ImageSize fitDrawing(const CSVGLabel& drawing, const PageRoom& page, float roomWidth, float roomHeight);

// The element's place on a page of its own; none when the picture can't be read.
std::optional<Rect> placeFullScreenImage(const ImageElement& image, const CSSStyle& style,
                                         const PageRoom& page);
std::optional<Rect> placeAcrossPageImage(const ImageElement& image, const CSSStyle& style,
                                         const PageRoom& page);

}
