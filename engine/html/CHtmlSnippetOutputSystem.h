#pragma once

#include "engine/html/IHtmlSnippetOutputSystem.h"

#include <map>

namespace engine {

// Writes a page as a piece of HTML: every character and picture at its place.
class CHtmlSnippetOutputSystem : public IHtmlSnippetOutputSystem {
public:
    // The page that was drawn last.
    virtual std::string getHtml() const;
    // The element of each character, in the order of the text; before them those of each picture of a gallery.
    std::vector<std::vector<int>> getElementIndexLists() const;
    const std::string& getFilePath() const { return filePath; }
    // Another piece, inside this page.
    void embedSnippet(const CHtmlSnippetOutputSystem& other);

    bool isActive() const override { return true; }
    void beginPage(const Rect& newScreen, const std::string& newFilePath) override;
    void addText(const BaseElement& element, int index, const HtmlTextStyle& style) override;
    void addImage(const std::string& source, const std::string& note, const Rect& box,
                  bool fillsPage) override;
    void addImagePart(const std::string& source, const Rect& box, const Rect& part, float width, float height,
                      bool fillsPage) override;
    void addTopImage(const std::string& source, const Rect& box) override;
    void addBorder(const CSSStyle& style, const Rect& box) override;
    void addBackground(const CSSStyle& style, const Rect& box, uint32_t colour) override;
    void addBackgroundImage(const CSSStyle& style, const Rect& box) override;
    void addAnswerCover(const BaseLabel& answerBox, const Rect& box, uint32_t colour, int place,
                        int firstOnPage) override;
    void addPath(const IZQOutputPath& path, std::optional<uint32_t> fill, std::optional<uint32_t> stroke,
                 int strokeWidth) override;
    void addSvgImage(const std::string& source, const Rect& box) override;
    void beginSvg(const TransformMatrix& matrix, int width, int height) override;
    void endSvg() override;
    void addLabelLinks(const ElementList& elements, const BaseLabel& label, int first, int last) override;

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
