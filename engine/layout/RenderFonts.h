#pragma once

#include "engine/layout/FontSource.h"

namespace engine {

class IBookRender;

// The renderer's fonts, so that text is measured as it will be drawn.
class RenderFonts : public FontSource {
public:
    explicit RenderFonts(const IBookRender& render) : render(render) {}
    std::shared_ptr<const MeasuredFont> getFont(const CSSStyle& style, bool western) override;

private:
    const IBookRender& render;
};

}
