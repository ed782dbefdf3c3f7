#pragma once

#include "engine/base/Geometry.h"
#include "engine/model/BaseElement.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class CSSStyle;
class IZQOutputPath;
struct LinePart;

struct HtmlTextStyle {
    std::vector<std::string> families;
    int size = 0;
    uint32_t colour = 0;
    bool isItalic = false;
    int weight = 400;
    bool isWestern = false;
    bool operator==(const HtmlTextStyle&) const = default;
};

// Writes a page as a piece of HTML: every character and picture at its place. The painters tell it what they
// draw.
class CHtmlSnippetOutputSystem {
public:
    // For the pages of one chapter.
    explicit CHtmlSnippetOutputSystem(std::string filePath) : filePath(std::move(filePath)) {}
    virtual ~CHtmlSnippetOutputSystem() = default;

    // The page that was drawn last.
    virtual std::string getHtml() const;
    // The element of each character, in the order of the text; before them those of each picture of a
    // gallery.
    std::vector<std::vector<int>> getElementIndexLists() const;
    const std::string& getFilePath() const { return filePath; }
    // Another piece, inside this page.
    void embedSnippet(const CHtmlSnippetOutputSystem& other);

    void beginPage(const Rect& newScreen);
    void addText(const BaseElement& element, const Rect& place, int index, const HtmlTextStyle& style);
    // A footnote's picture has a note.
    virtual void addImage(const std::string& source, const std::string& note, const Rect& box,
                          bool fillsPage);
    // A part of a picture of the given size.
    void addImagePart(const std::string& source, const Rect& box, const Rect& part, float width, float height,
                      bool fillsPage);
    void addTopImage(const std::string& source, const Rect& box);
    void addBorder(const CSSStyle& style, const Rect& box);
    void addBackground(const CSSStyle& style, const Rect& box, uint32_t colour);
    void addBackgroundImage(const CSSStyle& style, const Rect& box);
    // One of the covers over a quiz's answer, by its place among them.
    void addAnswerCover(const BaseLabel& answerBox, const Rect& box, uint32_t colour, int place,
                        int firstOnPage);
    void addPath(const IZQOutputPath& path, std::optional<uint32_t> fill, std::optional<uint32_t> stroke,
                 int strokeWidth);
    void addSvgImage(const std::string& source, const Rect& box);
    // Around the paths and pictures of a drawing, of whose plane a part is shown.
    void beginSvg(const TransformMatrix& matrix, const Rect& shown);
    void endSvg();
    // What can be clicked in the label: a link, sound or a film. The parts are all that the page shows of it.
    void addLabelLinks(const ElementList& elements, const BaseLabel& label,
                       const std::vector<LinePart>& parts);

protected:
    // The layers of the page, from the lowest to the highest.
    struct Layers {
        std::string borders;
        std::string paths;
        std::string images;
        std::string embedded;
        std::string links;
        std::string text;
    };

    // "left: 1px; top: 2px; width: 3px; height: 4px; ", from the corner of the screen.
    std::string placeOf(const Rect& box) const;
    std::string wrapperStyle() const;
    std::string layerStyle() const;
    // The picture lies in the box, which may show a part of it.
    std::string imageBox(const std::string& source, const Rect& box, const Rect& image,
                         const std::string& note) const;
    std::string contentHtml() const;

    Rect screen;
    Layers layers;
    std::vector<int> textIndexes;
    std::vector<std::vector<int>> slideIndexes;

private:
    std::string classFor(const HtmlTextStyle& style, int index);
    std::string boxStart(const CSSStyle& style, const Rect& box) const;
    std::string linkTarget(const ElementList& elements, const BaseLabel& label) const;

    std::string filePath;
    std::map<std::string, std::string> classOfStyle; // names by what the class says
    HtmlTextStyle lastStyle;
    std::string lastClass;
    std::string drawingStart; // of the drawing that is open
    std::string outerPaths;   // what stood in the layer before it
};

}
