#pragma once

#include "engine/base/Geometry.h"
#include "engine/css/PageStyle.h"
#include "engine/model/ElementPool.h"
#include "engine/model/FormulaElement.h"
#include "engine/readers/CChapter.h"

#include <atomic>
#include <deque>
#include <functional>
#include <memory>
#include <shared_mutex>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

class BaseLabel;
class CSSStyle;
class CSSStyleSheet;

// What the open operations answer.
enum OpenResult : int {
    Opened = -1,
    OpenFailed = -2,
    OpenUnsupported = -4, // by this kind of reader, or no such file
    OpenEmpty = -5,
    LayoutFailed = -6, // in place of a page count
};

struct SearchRequest {
    std::string text;
    bool caseSensitive = false; // otherwise A to Z match a to z
    int contextLength = 0;
};

// Elements by index, both ends inclusive.
struct SearchHit {
    int first;
    int last;
    int contextFirst;
    int contextLast;
    std::u32string context; // one character for each element from contextFirst on, and the spaces between
};

// Answers whether to go on.
using SearchCallback = std::function<bool(const SearchHit&)>;

struct ImageRecord {
    std::string source;
    int width = 0;
    int height = 0;
};

// An answer that the user gave in a form of the document.
struct FormValue {
    enum Kind { Text = 1, CheckBox = 2, Radio = 3 };
    int elementIndex;
    int kind;
    std::string text;
    bool isChecked = true; // of a check box
};

// 0xRRGGBB, or -1 for the book's own.
struct PageColours {
    int text = -1;
    int background = -1;
    bool isInverted = false; // the page is dark where the book is light, or the other way round
};

// One document as elements and labels. It owns them all. Once it is open only its type sizes and the answers
// in its forms change, so threads share it; where its elements stand on a page is a DocumentLayout's to know.
class BaseReader {
public:
    explicit BaseReader(const std::string& defaultStyleSheetPath = {});
    virtual ~BaseReader();
    BaseReader(const BaseReader&) = delete;
    BaseReader& operator=(const BaseReader&) = delete;

    virtual int openFile(const std::string& path);
    virtual int openBuffer(std::string_view data, const std::string& path);
    virtual int openByteRange(const std::string& path, uint32_t startByte, uint32_t endByte);
    virtual int openText(std::u16string_view text);

    const ElementList& getElements() const { return elements; }
    // Null when there is no such element.
    BaseElement* getElement(int index) const;
    // While a document is read, the open labels; afterwards its root alone.
    const std::vector<BaseLabel*>& getLabels() const { return labels; }
    size_t getLabelCount() const { return ownedLabels.size(); }
    BaseLabel* getRootLabel() const { return labels.empty() ? nullptr : labels.front(); }
    // All pictures of the document with their natural sizes.
    std::vector<ImageRecord> getImageList() const;
    // Links and contents also lead to tags that get no label, such as a section: their ids, each with the
    // first element after the tag.
    using LooseAnchors = std::vector<std::pair<std::string, int>>;
    const LooseAnchors& getLooseAnchors() const { return looseAnchors; }
    void addLooseAnchor(std::string id) { looseAnchors.emplace_back(std::move(id), int(elements.size())); }
    virtual std::vector<CChapter> getChapters() { return {}; }
    // The scripts of the document's head.
    virtual std::string getDocumentTag() const { return {}; }
    // Whether it brings any, which may have more to show than there is here.
    virtual bool hasScripts() const { return false; }
    // The answers in the document's forms, to be kept while the document is closed.
    virtual std::vector<FormValue> getFormValues() const { return {}; }
    virtual void restoreFormValues(const std::vector<FormValue>&) {}
    // Whether the document's files are read through the application's resource reader.
    virtual bool usesResourceReader() const { return false; }

    // The page that the type sizes follow from: a copy, whatever the program changes meanwhile.
    PageStyle& getPageStyle() const { return pageStyle; }
    // The style to copy at each restyling; null for the one that all documents share. Not owned.
    void setPageStyle(const PageStyle* style);
    int getPageStyleVersion() const { return pageStyleVersion; }
    // Waits for those who hold the type sizes.
    void restyle();
    bool isStyledForNow() const;
    // Held by whoever draws pages or looks at them on a thread of its own. Any number may.
    std::shared_lock<std::shared_mutex> holdTypeSizes() const { return std::shared_lock(typeSizesMutex); }
    // On the page as the program colours it now.
    PageColours getColours() const;

    // A pre-paginated document has one size of its own, to which it is laid out without margins.
    bool isPrePaginated() const { return renditionLayout == 1; }
    int getRenditionOrientation() const { return renditionOrientation; }
    void setRendition(int layout, int orientation);
    const Rect& getContentBox() const { return contentBox; }
    bool hasOwnContentSize() const { return hasContentSize; }
    void setContentSize(int width, int height);

    // The number of hits reported.
    int searchText(const SearchRequest& request, const SearchCallback& report) const;

    // Text counts by characters, pictures by area times the factor. A negative last means to the end.
    int getWeightedCount(float imageFactor) const { return getWeightedCountOfRange(0, -1, imageFactor); }
    int getWeightedCountOfRange(int first, int last, float imageFactor) const;
    // Where a reading amount that begins at an element ends; -1 before the text really starts.
    // False, with what there is, when the document holds less.
    bool findEndElementByWeight(int start, int amount, int tolerance, int& end, float imageFactor) const;

protected:
    // Building the document. The reader owns what it is given and what these return.
    TextElement* addText(char32_t character, BaseLabel* label);
    void addText(std::u32string_view text); // without a label yet
    template <class Element>
    Element* addElement(std::unique_ptr<Element> element, BaseLabel* label) {
        Element* added = element.get();
        added->setLabel(label);
        elements.push_back(added);
        objects.push_back(std::move(element));
        return added;
    }
    // The element before stays the reader's, out of sight.
    void replaceElement(int index, std::unique_ptr<ObjectElement> element) {
        elements[static_cast<size_t>(index)] = element.get();
        objects.push_back(std::move(element));
    }
    // The character there, which gets room for signs beside it. Null when it is something else.
    FormulaElement* getFormulaElement(int index);
    template <class Label>
    Label* addLabel(std::unique_ptr<Label> label) {
        Label* added = label.get();
        ownedLabels.push_back(std::move(label));
        return added;
    }
    CSSStyle* addStyle(std::unique_ptr<CSSStyle> style);
    // A style with what the current sheet says for the selector.
    std::unique_ptr<CSSStyle> makeStyle(const std::string& selector) const;
    virtual void recomputeFontSizes();
    void addImageRecord(const std::string& source) { images.push_back({.source = source}); }

    // Parsed once for all readers; never null.
    static std::shared_ptr<const CSSStyleSheet> loadStyleSheet(const std::string& path);

    ElementList elements;
    std::vector<BaseLabel*> labels; // see getLabels
    const std::string defaultStyleSheetPath;
    std::shared_ptr<const CSSStyleSheet> styleSheet; // at first the default one, null without one

private:
    void copyPageStyle();
    void fitDropCap(BaseLabel& letter);

    std::vector<ImageRecord> images;
    LooseAnchors looseAnchors;
    int renditionLayout = 0;
    int renditionOrientation = 0;
    std::vector<std::unique_ptr<BaseLabel>> ownedLabels;
    std::vector<std::unique_ptr<CSSStyle>> styles;
    ElementPool pool;
    std::vector<std::unique_ptr<ObjectElement>> objects; // all elements but text, which the pool owns
    std::deque<FormulaElement> formulaElements;          // in place of the pool's

    mutable std::shared_mutex typeSizesMutex;
    const PageStyle* sourcePageStyle = nullptr;
    mutable PageStyle pageStyle;
    std::atomic<int> pageStyleVersion = 0;
    std::atomic<bool> isStyled = false;
    Rect contentBox;
    bool hasContentSize = false; // of its own: else it is the screen's
};

}
