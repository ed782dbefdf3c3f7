#pragma once

#include "engine/draw/BoxPainter.h"
#include "engine/draw/TextPainter.h"
#include "engine/layout/PageLine.h"
#include "engine/model/ImageElement.h"

namespace engine {

class CTextInputElement;
class VideoElement;

// Paints the elements of a page, each its own way.
class ElementPainter {
public:
    ElementPainter(PageCanvas& canvas, BoxPainter& boxes, TextPainter& text)
        : canvas(canvas), boxes(boxes), text(text) {}

    // All but text.
    void drawElement(const BaseElement& element, const Rect& place);
    // Part of a list item's marker.
    void drawMarkerElement(const BaseElement& element, const Rect& place);

private:
    void drawRule(const BaseLabel& label, const Rect& place);
    void drawImage(const ImageElement& image, const Rect& rect, const ImageElement::Cut* cut);
    void describeImage(const ImageElement& image, const Rect& rect, const ImageElement::Cut* cut);
    void drawCut(const ImageElement& image, const Rect& rect, const ImageElement::Cut& cut);
    void drawVideo(const VideoElement& video, const Rect& rect);
    void drawTextInput(const CTextInputElement& field, const Rect& rect);
    void drawFrame(const Rect& rect);
    bool hasFrame(const ImageElement& image, const Rect& rect) const;
    // The pictures of a gallery are shown one at a time, by the gallery.
    bool belongsToGallery(const Rect& rect) const;

    PageCanvas& canvas;
    BoxPainter& boxes;
    TextPainter& text;
};

}
