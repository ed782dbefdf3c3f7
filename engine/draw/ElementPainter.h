#pragma once

#include "engine/draw/BoxPainter.h"
#include "engine/draw/TextPainter.h"

namespace engine {

class CTextInputElement;
class ImageElement;
class VideoElement;

// Paints the elements of a page, each its own way.
class ElementPainter {
public:
    ElementPainter(PageCanvas& canvas, BoxPainter& boxes, TextPainter& text)
        : canvas(canvas), boxes(boxes), text(text) {}

    void drawElement(const BaseElement& element);
    // Part of a list item's marker.
    void drawMarkerElement(const BaseElement& element);

private:
    void drawImage(const ImageElement& image, bool withFrame);
    void describeImage(const ImageElement& image, const Rect& rect);
    void drawCut(const ImageElement& image, const Rect& rect);
    void drawVideo(const VideoElement& video);
    void drawTextInput(const CTextInputElement& field);
    void drawFrame(const Rect& rect);
    bool hasFrame(const ImageElement& image) const;
    // The pictures of a gallery are shown one at a time, by the gallery.
    bool belongsToGallery(const Rect& rect) const;

    PageCanvas& canvas;
    BoxPainter& boxes;
    TextPainter& text;
};

}
