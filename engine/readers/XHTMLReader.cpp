/*
 * Builds a book's elements and labels from the events of the parser. Text is gathered in
 * pendingText and becomes elements at the next tag, since that tag decides whether white space at
 * its end stays. A start tag is looked up by its number, pushed on openTags with the mode and the
 * count of labels before it, and then acted on. The end tag takes both back from the stack, so an
 * action may change the mode or open labels without undoing it. Reading a document ends in finish,
 * which adds the text that no tag followed.
 */
#include "engine/readers/XHTMLReader.h"

#include "engine/base/Log.h"
#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/readers/BookReader.h"
#include "engine/readers/XHTMLTagActions.h"
#include "engine/text/ByteBlock.h"
#include "engine/text/Characters.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include "engine/xml/TagSyntax.h"

#include <algorithm>

namespace engine {

namespace {

// The longest manual in one file has 390,000 labels. More would only take memory, and end the program.
constexpr size_t mostLabels = 500'000, mostText = 16 << 20;
constexpr size_t mostBreaks = 1000;      // in a row: some forty blank pages
constexpr size_t mostHidden = 1'000'000; // letters of a note; a tap on its number shows far fewer

// Joins the character classes of all elements from that index on. A single ideograph or Chinese
// mark is enough to take the western quotes from the whole label.
void noteScripts(BaseLabel& label, const ElementList& elements, size_t first) {
    if (!label.hasWesternQuotes()) return;
    int classes = 0;
    // The character itself is the index, so one beyond the end of the table counts as having no
    // class.
    for (size_t index = first; index < elements.size(); ++index)
        if (const char32_t character = getCharacter(*elements[index]); character < characterClasses.size())
            classes |= characterClasses[character];
    if (classes & (CJKIdeographClass | CJKTextMarkClass)) label.clearWesternQuotes();
    if (classes & AsciiLetterClass) label.noteLatinLetters();
}

// Of a tag whose label is of a kind that has another one.
std::string_view findOwnName(std::string_view tagName, TagKind kind) {
    // Without a colon rfind gives npos, and npos + 1 is 0, so the whole name stays; "svg:rect"
    // gives "rect".
    const std::string_view name = tagName.substr(tagName.rfind(':') + 1);
    const bool isPicture = kind == TagKind::Img || kind == TagKind::SvgImage;
    // An "abbr", which is opened as a span, keeps its name this way. A tag that is called like its
    // kind needs none.
    return isPicture || name == getTagName(kind) ? std::string_view() : name;
}

// "<?xml-stylesheet href='book.css'?>" before the first tag of a page is a link in its head.
class SheetInstructions : public XMLReader {
public:
    explicit SheetInstructions(XHTMLReader& page) : page(page) { setHtmlMode(true); }

    void readIn(std::string_view document) {
        constexpr std::string_view name = "<?xml-stylesheet", comment = "<!--";
        // Stops at the first real tag, so the text of the book isn't searched.
        for (size_t at = document.find('<'); at != document.npos; at = document.find('<', at + 1)) {
            const std::string_view rest = document.substr(at);
            if (!rest.starts_with("<?") && !rest.starts_with("<!")) return;
            // Jumps to the comment's end, so that an instruction inside it doesn't count. Without
            // an end the position is the document's size, and the next search finds nothing.
            if (rest.starts_with(comment)) at = std::min(document.find("-->", at), document.size());
            if (!rest.starts_with(name)) continue;
            // When the instruction isn't closed, the count is still huge after the subtraction,
            // and substr takes all that is left.
            const std::string_view said = rest.substr(name.size(), rest.find("?>") - name.size());
            // An instruction writes its values as a tag writes attributes, so the parser can split
            // them once they stand in a link.
            parseBuffer("<link rel='stylesheet' " + std::string(said) + "/>");
        }
    }

protected:
    void onStartTag(const char* tag, const char** attributes) override {
        const char* alternate = attributeValue(attributes, "alternate");
        if (std::string_view(tag) != "link" || (alternate && equalsIgnoreCase(alternate, "yes"))) return;
        const XHTMLTagAction& link = *findTagAction(tag);
        // Runs on the page's reader rather than on this one, as the sheet belongs to the page's
        // owner.
        link.startTag(page, link.kind, AttributePool().get(attributes));
    }

private:
    XHTMLReader& page;
};

}

XHTMLReader::XHTMLReader(BookReader& owner) : owner(owner), formula(owner) { setHtmlMode(true); }

int XHTMLReader::readDocument(const std::string& path) { return finish(readFile(path)); }

int XHTMLReader::readDocument(std::string_view data, const std::string& path) {
    if (data.empty()) return OpenEmpty;
    setPath(path);
    parseBuffer(data);
    return finish(documentRead);
}

void XHTMLReader::onDocument(std::string_view document) {
    constexpr size_t usualText = 10000; // a long file may be little else but markup
    // A file of 6,000 bytes announces 3,000, one of a megabyte 10,000.
    owner.expectText(std::min(document.size() / 2, usualText));
    // While the tag is awaited, text and blocks before it can't begin the body by themselves.
    awaitsBody = findBodyTag(document) != document.npos;
    SheetInstructions(*this).readIn(document);
}

// Of a page without that tag, or again because text stands behind its end.
void XHTMLReader::enterBody() {
    inBody = true;
    const char* noAttributes[] = {nullptr, nullptr};
    // flushText adds nothing when no label is open, so the text needs one around it.
    if (owner.getLabels().empty()) owner.startLabel(TagKind::Body, attributePool.get(noAttributes));
}

// A document that broke off in an error keeps what was read of it.
int XHTMLReader::finish(int result) {
    // The last text has no tag behind it that would add it. It must become elements before
    // labelText can put a label on them, and both need the state that is cleared next.
    flushText();
    labelText();
    openTags.clear();
    meanings = {};
    return result;
}

// The reference is good until the next call, which may enlarge the list.
XHTMLReader::TagMeaning& XHTMLReader::findMeaning(const char* tag, const char** attributes) {
    const size_t number = getTagNumber();
    if (number >= meanings.size()) meanings.resize(number + 1);
    TagMeaning& meaning = meanings[number];
    // Number 0 is shared by different tags, so its entry is made anew each time. For other numbers
    // name, attributes and id are all reused, which relies on one number standing for one tag with
    // the same attributes.
    if (number > 0 && !meaning.name.empty()) return meaning;
    std::string name = toLowerCase(tag);
    if (!tagPrefix.empty() && name.starts_with(tagPrefix)) name.erase(0, tagPrefix.size());
    const bool hasId = attributeValue(attributes, "id");
    const char* display = name.ends_with("math") ? attributeValue(attributes, "display") : nullptr;
    const bool isFormulaApart = display && std::string_view(display) == "block";
    // A formula with display "block" takes kind and action of a centred block, but keeps its own
    // name.
    const std::string_view like = isFormulaApart ? getTagName(TagKind::Center) : std::string_view(name);
    return meaning = {name,
                      getTagKind(like),
                      findTagAction(like),
                      hasId,
                      nullptr,
                      nullptr,
                      formula.findTag(name, attributes)};
}

// Inside a drawing every tag is one of SVG's, with or without the prefix.
const XHTMLTagAction* XHTMLReader::findAction(const TagMeaning& tag) const {
    const std::string& name = tag.name;
    // The sources of a film stand among what is hidden, and still have to reach its label.
    if (mode == Mode::Substitute && name == "source") return tag.action;
    // Counts on the order of the modes: HiddenStyle, Hidden and Substitute come last. hidesText
    // does so too, from Definitions on.
    if (mode >= Mode::HiddenStyle) {
        // Many drawings have their style sheet among what only shows where others refer to it.
        const bool isInDrawing = (name == "style" || name == "svg:style") &&
                                 std::ranges::find(openTags, TagKind::Svg, &OpenTag::kind) != openTags.end();
        return isInDrawing ? findTagAction("svg:style") : nullptr;
    }
    const bool isDrawn = mode == Mode::Drawing || mode == Mode::Definitions;
    if (!isDrawn || name.find("svg:") != std::string::npos) return tag.action;
    const XHTMLTagAction* action = findTagAction("svg:" + name);
    // Among definitions a shape is still read, but an action without isDefinition is passed over.
    return mode == Mode::Definitions && action && !action->isDefinition ? nullptr : action;
}

void XHTMLReader::hideSubstitute(bool isFirstTaken) {
    mode = Mode::Substitute;
    // With true, the first hidden letter adds no place: five letters then count as four.
    isNextPlaceTaken = isFirstTaken;
}

bool XHTMLReader::startDrawnLine(std::string height) {
    // Compares the heights as they are written, so "10" and "10.0" are two lines.
    if (height == drawnLine) return false;
    drawnLine = std::move(height);
    return true;
}

void XHTMLReader::endEarly() {
    cutShort();
    logProblem(path(), "is longer than any chapter; its end is left out");
}

void XHTMLReader::onStartTag(const char* tag, const char** attributes) {
    // Just the outermost tag can tell the prefix: "h:html" gives "h:", and "h:p" is read as "p"
    // from then on.
    const std::string root = openTags.empty() ? toLowerCase(tag) : std::string();
    if (root.ends_with(":html")) {
        tagPrefix = root.substr(0, root.size() - 4);
        // What was found before was looked up without the prefix.
        meanings.clear();
    }
    TagMeaning& meaning = findMeaning(tag, attributes);
    const std::string& tagName = meaning.name;
    const TagKind kind = meaning.kind;
    bool isInline = isInlineStyleTag(kind);
    // Must be set before flushText, which trims by it. A space before a link or an inline tag
    // stays, since words follow on the same line.
    trimTrailing = !isInline && kind != TagKind::A;
    const bool hadWords = flushText();
    droppedSpace.startTag(tagName, kind);
    if (kind == TagKind::Body) {
        inBody = true;
        awaitsBody = false;
    }
    if (tagName == "html") {
        owner.setRootTag(attributePool.get(attributes, tagName));
        for (const char* name : {"lang", "xml:lang"})
            if (const char* value = attributeValue(attributes, name)) language = value;
    }

    if (kind == TagKind::Svg && openTags.empty() && owner.getLabels().empty()) {
        owner.startDrawingFile();
        inBody = true;
    }
    // A head without an end tag ends at the first block.
    if (mode == Mode::Head && !awaitsBody && isBlockTag(kind)) mode = Mode::Content;
    // Comes after the end of the head above, because mayEnterBody asks for the mode Content.
    if (!inBody && kind != TagKind::LabelText && mayEnterBody()) enterBody();
    if (kind == TagKind::Br)
        breaksInRow = owner.getElements().size() == elementsToBreak ? breaksInRow + 1 : 1;
    // From the 1001st break in a row on, a break gets no action and adds nothing. Any element in
    // between starts the count again.
    const bool isMeant = kind != TagKind::Br || breaksInRow <= mostBreaks;
    // Mode and label count are those before the action, which may change both; onEndTag returns to
    // them.
    openTags.push_back({kind, mode, isMeant ? findAction(meaning) : nullptr, owner.getLabels().size()});
    std::string_view readAs = tagName;
    if (formula.isOpen() || (meaning.formula && meaning.formula->kind == FormulaLine::Tag::Formula)) {
        // Called for tags without a meaning in formulas too, so that each endTag finds its start.
        const std::string_view level = formula.startTag(mode == Mode::Content ? meaning.formula : nullptr);
        if (!level.empty() && !openTags.back().action) openTags.back().action = findTagAction(readAs = level);
    }
    // Set after the push, so the end of the title restores the mode. Outside the body, onText
    // drops text in this mode.
    if (!inBody && tagName == "title") mode = Mode::Head;
    if (const XHTMLTagAction* action = openTags.back().action) {
        // The elements so far get their label before the action opens another one.
        labelText();
        const size_t first = owner.getElements().size();
        // The same tag may have another action inside a drawing, and its own name depends on the
        // action's kind.
        if (meaning.lastAction != action) {
            meaning.lastAction = action;
            meaning.attributes = attributePool.get(attributes, findOwnName(readAs, action->kind));
        }
        action->startTag(*this, action->kind, meaning.attributes);
        if (staysInLine(openTags.back())) droppedSpace.stayInLine();
        if (BaseElement* added = owner.getElement(static_cast<int>(first))) droppedSpace.noteElement(*added);
    } else if (meaning.hasId && inBody) {
        // A tag without an action can still be the target of a link.
        owner.addLooseAnchor(attributeValue(attributes, "id"));
    }
    // Taken after the action, so that the break's own element doesn't look like something between
    // two breaks.
    if (kind == TagKind::Br) elementsToBreak = owner.getElements().size();
    const bool isElement = kind == TagKind::Img || kind == TagKind::Br || kind == TagKind::Hr;
    // Where a picture, break or rule is hidden, it still takes one place.
    if (mode == Mode::Substitute && isElement) addCharacter(U' ');
    // White space alone changes nothing: when a paragraph begins with a space, an inline tag and
    // another space, both spaces are dropped.
    if (hadWords) trimLeading = !isInline;
    if (owner.getLabelCount() >= mostLabels) endEarly();
}

// Of a block: white space parts it from the words around it then, or these from each other when it is hidden.
bool XHTMLReader::staysInLine(const OpenTag& tag) const {
    const std::vector<BaseLabel*>& labels = owner.getLabels();
    // No label beyond the count from before the tag means that its action opened none. Otherwise
    // the one at that index is the first it opened.
    if (!isBlockTag(tag.kind) || labels.size() <= tag.openLabels) return false;
    return !labels[tag.openLabels]->isShownAsBlock() || labels[tag.openLabels]->isHidden();
}

std::string_view XHTMLReader::getLanguage() const {
    // The innermost label wins, and on one label "xml:lang" wins over "lang".
    for (auto label = owner.getLabels().rbegin(); label != owner.getLabels().rend(); ++label)
        for (const char* name : {"xml:lang", "lang"})
            if (const std::string* value = (*label)->getAttributes()->find(name)) return *value;
    return language;
}

// The name isn't looked at: the end belongs to the last tag that is open.
void XHTMLReader::onEndTag(const char*) {
    if (openTags.empty()) return;
    OpenTag tag = openTags.back();
    openTags.pop_back();
    bool isInline = isInlineStyleTag(tag.kind);

    if (tag.kind == TagKind::Body) inBody = false;
    trimTrailing = !isInline;
    flushText();
    // endPicture may have closed the rule at the first text behind it. The end tag then comes
    // after words that aren't the rule's, and is told as that of plain text.
    const bool hasEnded = tag.kind == TagKind::Hr && owner.getLabels().size() <= tag.openLabels;
    droppedSpace.endTag(hasEnded || staysInLine(tag) ? TagKind::LabelText : tag.kind);
    if (formula.isOpen()) formula.endTag();
    if (tag.action) {
        labelText();
        // Closing actions such as closeQuote read the computed style, so it has to be finished
        // first.
        if (mode == Mode::Content && owner.getLabels().size() > tag.openLabels) owner.finishStyles();
        if (tag.action->endTag) tag.action->endTag(*this);
        firstUnlabelled = static_cast<int>(owner.getElements().size()); // the action labels what it adds
        if (!owner.getLabels().empty() && owner.getLabels().back()->standsInText())
            droppedSpace.endDrawingInText();
        // Closes whatever the tag has opened, however many labels that are.
        owner.endLabels(tag.openLabels);
    }
    // Nothing hidden has used up the place, and it mustn't be taken from a later text.
    if (mode != tag.outerMode) isNextPlaceTaken = false;
    mode = tag.outerMode;
    trimLeading = !isInline && tag.kind != TagKind::A;
}

// Old pages have no end tags for pictures and rules. The text behind them isn't theirs.
void XHTMLReader::endPicture() {
    if (openTags.empty() || mode != Mode::Content) return;
    const OpenTag& tag = openTags.back();
    const bool isPicture = tag.kind == TagKind::Img || tag.kind == TagKind::Hr;
    // When the label is closed already, a second text behind the same picture finds nothing to do.
    if (!isPicture || owner.getLabels().size() <= tag.openLabels) return;
    labelText();
    owner.finishStyles();
    owner.endLabels(tag.openLabels);
}

void XHTMLReader::onText(const char* text, size_t length) {
    endPicture();
    // textSize stops at mostText exactly, so the difference can't go below zero. Scripts and
    // styles count too.
    length = std::min(length, mostText - textSize);
    textSize += length;
    if (textSize == mostText) endEarly();
    if (mode == Mode::Script)
        scriptText.append(text, length);
    else if (mode == Mode::Style)
        styleText.append(text, length);
    else if (inBody || (mayEnterBody() && findBehindSpaces({text, length}) != std::string::npos)) {
        if (!inBody) enterBody();
        // One text may come in several pieces, and spaces can be judged only when it is whole.
        pendingText.append(text, length);
    }
}

// Whether it was more than white space.
bool XHTMLReader::flushText() {
    // Replaces the text before, so a closing action gets what stands between the last two tags.
    if (hidesText()) hiddenText = pendingText;
    if (pendingText.empty()) return false;
    const bool hasWords = findBehindSpaces(pendingText) != std::string::npos;
    BaseLabel* label = owner.getLabels().empty() ? nullptr : owner.getLabels().back();
    // The brackets around ruby are for readers that can't set it above the line.
    if (label && label->getKind() != TagKind::Rp) {
        const CSSStyle* style = label->getComputedStyle();
        size_t first = owner.getElements().size();
        const bool isPreformatted = style && style->whiteSpace == WhiteSpace::Pre;
        // White space between two blocks adds nothing. Between two inline tags it becomes a space.
        const bool hasText = isPreformatted || hasWords || !(trimLeading || trimTrailing);
        if (hasText) {
            symbolFont = style ? owner.symbolFontOf(*style) : SymbolFont::None;
            isPreformatted ? addPreformattedText() : addCollapsedText();
            if (!hidesText()) noteScripts(*label, owner.getElements(), first);
        }
        if (!hidesText()) noteSpacesAround(first);
        if (unreadLetters > 0) {
            // The shown part gets its label first. The places behind it are then skipped by
            // firstUnlabelled, so they have none.
            labelText();
            owner.addHiddenCharacters(std::exchange(unreadLetters, 0));
            firstUnlabelled = static_cast<int>(owner.getElements().size());
        }
    }
    pendingText.clear();
    return hasWords;
}

// Only the ends of a text are trimmed. Where they were not, a space stands there that parts the words anyway.
void XHTMLReader::noteSpacesAround(size_t first) {
    const ElementList& elements = owner.getElements();
    // The order follows the text: space before the first element, the elements, space after the
    // last.
    if (isWhiteSpace(static_cast<unsigned char>(pendingText.front()))) droppedSpace.noteDropped();
    if (first == elements.size()) return;
    droppedSpace.noteElement(*elements[first]);
    droppedSpace.noteElement(*elements.back());
    if (isWhiteSpace(static_cast<unsigned char>(pendingText.back()))) droppedSpace.noteDropped();
}

void XHTMLReader::addCharacter(char32_t character) {
    if (hidesText()) {
        if (!std::exchange(isNextPlaceTaken, false)) owner.addHiddenCharacter();
    } else {
        owner.addCharacter(symbolFont == SymbolFont::None ? character : readSymbol(symbolFont, character));
    }
}

void XHTMLReader::addPreformattedText() {
    constexpr int tabWidth = 4; // in elements: stored places count on it
    auto isLineEnd = [](char character) { return character == '\r' || character == '\n'; };
    for (size_t position = 0; position < pendingText.size();) {
        char byte = pendingText[position];
        if (isLineEnd(byte)) {
            ++position;
            // Two line ends have always been one element, and stored places count on that.
            const bool isPair = position < pendingText.size() && isLineEnd(pendingText[position]);
            // The flag says that the element stands for two line ends: true for "\n\n", false for
            // "\r\n", which is one.
            owner.addBreak(isPair && (byte == '\n' || pendingText[position] == '\r'));
            if (isPair) ++position;
        } else if (byte == '\t') {
            ++position;
            for (int i = 0; i < tabWidth; ++i) {
                addCharacter(U' ');
                BaseElement* space = owner.getElements().back();
                // The first of the four is left unmarked and stands for the tab itself.
                if (i > 0 && space) space->markRestOfTab();
            }
        } else {
            addCharacter(decodeUtf8Char(pendingText, position));
        }
    }
}

// Each run of white space becomes one space, or nothing at an end that is to be trimmed.
void XHTMLReader::addCollapsedText() {
    const std::string_view text = pendingText;
    // A character takes at least one byte, so there is room for all of them.
    if (collapsedText.size() < text.size()) collapsedText.resize(text.size());
    char32_t* const start = collapsedText.data();
    char32_t* end = start;
    for (size_t position = 0; position < text.size();) {
        if (!xmlSpaces.contains(text[position])) {
            *end++ = decodeUtf8Char(text, position);
            continue;
        }
        if (end != start || !trimLeading) *end++ = U' ';
        // Gives npos when only spaces are left, which ends the loop.
        position = findBehindSpaces(text, position);
    }
    // A run has become one space already, so taking one away is enough: " a  b " gives "a b".
    if (trimTrailing && end != start && xmlSpaces.contains(text.back())) --end;
    // Hidden letters are counted and symbols translated one by one in addCharacter.
    if (hidesText() || symbolFont != SymbolFont::None)
        return void(std::for_each(start, end, [&](char32_t character) { addCharacter(character); }));
    const std::u32string_view letters(start, end);
    // Of 1,200,000 hidden letters a million are added, and flushText counts the other 200,000 as
    // places.
    const bool isTooLong = letters.size() > mostHidden && owner.getLabels().back()->isInsideHidden();
    owner.addText(isTooLong ? letters.substr(0, mostHidden) : letters);
    if (isTooLong) unreadLetters = letters.size() - mostHidden;
}

// One label for all elements since the last tag. What is hidden has none, so that the layout passes it over.
void XHTMLReader::labelText() {
    if (!hidesText()) owner.addTextLabel(firstUnlabelled);
    // Moves on for hidden elements as well, or the next label would take them in.
    firstUnlabelled = static_cast<int>(owner.getElements().size());
}

}
