#pragma once

#include "engine/model/BaseElement.h"
#include "engine/model/Geometry.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class CSSStyle;
class IZQOutputPath;

struct HtmlTextStyle {
    std::vector<std::string> families;
    int size = 0;
    uint32_t colour = 0;
    bool isItalic = false;
    int weight = 400;
    bool isWestern = false;
    bool operator==(const HtmlTextStyle&) const = default;
};

// Is told what a page shows while it is drawn. This one doesn't listen.
class IHtmlSnippetOutputSystem {
public:
    virtual ~IHtmlSnippetOutputSystem() = default;

    virtual bool isActive() const { return false; }

    // Starts a page. The path is its chapter's.
    virtual void beginPage(const Rect& /*screen*/, const std::string& /*filePath*/) {}

    virtual void addText(const BaseElement& /*element*/, int /*index*/, const HtmlTextStyle& /*style*/) {}
    // A footnote's picture has a note.
    virtual void addImage(const std::string& /*source*/, const std::string& /*note*/, const Rect& /*box*/,
                          bool /*fillsPage*/) {}
    // A part of a picture of the given size.
    virtual void addImagePart(const std::string& /*source*/, const Rect& /*box*/, const Rect& /*part*/,
                              float /*width*/, float /*height*/, bool /*fillsPage*/) {}
    virtual void addTopImage(const std::string& /*source*/, const Rect& /*box*/) {}

    virtual void addBorder(const CSSStyle& /*style*/, const Rect& /*box*/) {}
    virtual void addBackground(const CSSStyle& /*style*/, const Rect& /*box*/, uint32_t /*colour*/) {}
    virtual void addBackgroundImage(const CSSStyle& /*style*/, const Rect& /*box*/) {}
    // One of the covers over a quiz's answer, by its place among them.
    virtual void addAnswerCover(const BaseLabel& /*answerBox*/, const Rect& /*box*/, uint32_t /*colour*/,
                                int /*place*/, int /*firstOnPage*/) {}

    virtual void addPath(const IZQOutputPath& /*path*/, std::optional<uint32_t> /*fill*/,
                         std::optional<uint32_t> /*stroke*/, int /*strokeWidth*/) {}
    virtual void addSvgImage(const std::string& /*source*/, const Rect& /*box*/) {}
    // Around the paths and pictures of a drawing.
    virtual void beginSvg(const TransformMatrix& /*matrix*/, int /*width*/, int /*height*/) {}
    virtual void endSvg() {}

    // What can be clicked in the label: a link, sound or a film. The last two say what the page shows of it.
    virtual void addLabelLinks(const ElementList& /*elements*/, const BaseLabel& /*label*/, int /*first*/,
                               int /*last*/) {}
};

}
