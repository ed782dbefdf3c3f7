#pragma once

#include "engine/base/WorkLimit.h"
#include "engine/model/ImageElement.h"
#include "engine/model/TagAttributes.h"
#include "engine/model/TagKind.h"
#include "engine/model/VideoElement.h"
#include "engine/readers/BaseReader.h"
#include "engine/rules/LabelStyler.h"
#include "engine/text/SymbolFonts.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

class AudioLabel;
class CEpubBook;
class CSVGLabel;
class XHTMLReader;

// One XHTML file of an EPUB book. A file that breaks off in an error is shown as far as it could be read.
class BookReader : public BaseReader {
public:
    explicit BookReader(const std::string& defaultStyleSheetPath = {});
    ~BookReader() override;

    int openFile(const std::string& path) override;
    int openBuffer(std::string_view data, const std::string& path) override;
    std::string getDocumentTag() const override;
    bool hasScripts() const override { return isScripted; }
    void restoreFormValues(const std::vector<FormValue>& values) override;
    std::vector<FormValue> getFormValues() const override;

    const std::string& getFilePath() const { return filePath; }

    // What the tags of the file do, while it is read. The innermost open label is the last of getLabels.

    // Null when labels are nested beyond reason; the tag's content then belongs to the label around it.
    BaseLabel* startLabel(TagKind kind, const SharedAttributes& attributes);
    // Ends the innermost labels until as many as given are open; the root stays.
    void endLabels(size_t remaining);
    // Before the innermost label ends: rules for a last child may hold in it, or it is a drop cap.
    void finishStyles();
    // The elements from the given one on become a run of text in the innermost label.
    void addTextLabel(int first);
    void expectText(size_t length) { elements.reserve(length); }
    using BaseReader::addText;
    void addCharacter(char32_t character) { addText(character, nullptr); }
    // None when the book has the font itself.
    SymbolFont symbolFontOf(const CSSStyle& style) const;
    // A character that nobody sees, like those of a script: the elements after it keep their indexes.
    void addHiddenCharacter() { elements.push_back(nullptr); }
    void addHiddenCharacters(size_t count) { elements.resize(elements.size() + count); }
    // Around those elements, without any of their own. Those behind stand in the innermost open label.
    void writeAround(int first, int last, std::u32string_view before, std::u32string_view after);
    void addBreak(bool withBlankLine = false);
    void addImage(std::unique_ptr<ImageElement> image, SharedAttributes attributes);
    void addVideo(std::unique_ptr<VideoElement> video, BaseLabel* label);
    // Once all of it is read: one without anything to tap gets an icon.
    void finishSound(AudioLabel& sound);
    // The first choice of a list shows unless a later one is marked.
    void finishChoices(BaseLabel& list);
    // Whether there is such a picture, and it can be shown.
    bool hasPicture(const std::string& path) const;
    // The whole file is a drawing: a fixed page of its shape.
    void startDrawingFile();
    // The shapes in it only show where others refer to them.
    void startDefinitions(const SharedAttributes& attributes);
    // Once all of the drawing is read: one that only frames a picture shows as that picture.
    void finishDrawing(CSVGLabel& drawing);
    void setRootTag(SharedAttributes attributes) { styler.setRootTag(std::move(attributes)); }
    void noteScript() { isScripted = true; }
    void addStyleElement(std::string text);
    // A style sheet outside the head holds from there on, one inside a drawing among text for that drawing
    // alone.
    void addStyleInText(const std::string& text, bool isInDrawing);
    void addLinkedStyleSheet(const std::string& href);
    // As a path; empty when the link leads out of the book.
    std::string resolveLink(const std::string& link) const;

protected:
    void recomputeFontSizes() override;

private:
    static constexpr size_t maximumDepth = 256; // layout and drawing descend from label to label

    // A linked file or, without a path, the text of a style tag.
    struct OwnStyleSheet {
        std::string path;
        std::string text;
    };

    int readPicture();
    int finishReading(int result);
    void fitPageToPicture();
    SharedAttributes withLanguage(const TagAttributes& ofRoot) const;
    void addContent(BaseLabel* label);
    void addTextLabel(int first, int last);
    int labelFirstLetter(int first, int last);
    void styleAgain(BaseLabel& label);
    void styleLabel(BaseLabel& label, bool isPrivate = false);
    void findDropCap(BaseLabel& label);
    BaseLabel* pushImageLabel(const ImageElement& image, int index, SharedAttributes attributes);
    void showAsPicture(BaseLabel& label, std::unique_ptr<ImageElement> image, SharedAttributes attributes);
    bool isExcuse(const BaseLabel& label) const;
    void pushLabel(BaseLabel* label);
    // BookDrawings.cpp.
    void fitPageToDrawing();
    bool hasWords(const CSVGLabel& drawing) const;
    bool standsInText(const CSVGLabel& drawing) const;
    // BookSheets.cpp.
    void useStyleSheet(const std::string& key, const std::function<void(CSSStyleSheet&)>& compose);
    void setStyleSheet(const std::string& key, const std::function<void(CSSStyleSheet&)>& compose);
    void useOwnStyleSheets();
    void composeStyleSheet();
    void useRulesOfFixedPages();

    const std::shared_ptr<CEpubBook> book; // the one that was open when the reader was made
    std::unique_ptr<XHTMLReader> xhtmlReader;
    std::string filePath;
    std::string coverImagePath; // when this file is the book's cover page
    bool isDrawingFile = false;
    bool isScripted = false;
    std::unordered_map<std::string_view, const BaseLabel*> drawnLabels; // of all drawings, by their ids
    LabelStyler styler;
    bool awaitsFirstLetter = false; // of a block, for which a sheet has rules
    std::string styleSheetKey;      // what the current sheet was made of
    // With its key, while a drawing has a sheet of its own.
    std::optional<std::pair<std::string, std::shared_ptr<const CSSStyleSheet>>> sheetAroundDrawing;
    std::vector<OwnStyleSheet> ownStyleSheets; // in the document's order, until they are used
    WorkLimit styleWork{64 << 20};             // in bytes of the sheets that are made
    WorkLimit styleWorkInText{32 << 20};
    WorkLimit restyleWork{1e6}; // in labels
};

}
