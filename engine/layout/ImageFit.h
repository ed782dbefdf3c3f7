#pragma once

#include "engine/layout/LineTypes.h"
#include "engine/model/BaseElement.h"

#include <optional>

namespace engine {

class BaseReader;
class CFormElement;
class CSSStyle;
class CSVGLabel;
class LayoutFonts;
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
};

// The image is alone in its block, or between blocks.
bool isStandaloneImage(const BaseElement& element);
// Cover, full-screen or across-page; Plain for any other image.
LineKind getPageImageKind(const BaseElement& image);

// Sizes for drawing, in whole numbers; none for a picture that can't be read. They may exceed the room: then
// the picture is worth more on the next page.
std::optional<ImageSize> fitImage(const ImageElement& image, const CSSStyle& style, const PageRoom& page,
                                  const ImageRoom& room);
// In place of a picture that can't be read stands one line of its alternative text.
ImageSize fitAltText(const ImageElement& image, const CSSStyle& style, LayoutFonts& fonts, float roomWidth);
// The shorter side of its icon is as long as the letters are high.
ImageSize fitControl(const CFormElement& control, float fontSize, const ImageRoom& room);
ImageSize fitVideo(const VideoElement& video, const CSSStyle& style, const PageRoom& page,
                   const ImageRoom& room);

// One that doesn't say how high it is, or wants all the room, is as high as it needs.
ImageSize fitDrawing(const CSVGLabel& drawing, float roomWidth, float roomHeight);

// The element's place on a page of its own; none when the picture can't be read.
std::optional<Rect> placeFullScreenImage(const ImageElement& image, const CSSStyle& style,
                                         const PageRoom& page);
std::optional<Rect> placeAcrossPageImage(const ImageElement& image, const CSSStyle& style,
                                         const PageRoom& page);

}
