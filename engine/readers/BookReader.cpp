/*
 * Turns one file of a book into a flat list of elements and a tree of labels that span ranges of
 * it by index. XHTMLReader walks the tags and calls startLabel, the add methods and endLabels,
 * while a stack of open labels says where new content goes. Each label is styled as it is pushed,
 * so sheets, page size and rendition must be set before. Some decisions wait until a label's
 * content is known, such as drop caps, sounds and lists of choices. finishReading then closes what
 * is open, looks for roles and fits fixed pages to their picture or drawing.
 */
#include "engine/readers/BookReader.h"

#include "engine/base/Log.h"
#include "engine/book/BookResources.h"
#include "engine/book/Settings.h"
#include "engine/css/CSSStyle.h"
#include "engine/epub/CEpubBook.h"
#include "engine/files/EmbeddedFile.h"
#include "engine/files/ZLFile.h"
#include "engine/forms/CFormElement.h"
#include "engine/forms/CInputLabel.h"
#include "engine/model/ALabel.h"
#include "engine/model/ImageLabel.h"
#include "engine/model/LabelRoles.h"
#include "engine/model/MediaLabel.h"
#include "engine/model/PictureSize.h"
#include "engine/model/TableLabel.h"
#include "engine/model/TdLabel.h"
#include "engine/model/TrLabel.h"
#include "engine/readers/PlacedTexts.h"
#include "engine/readers/XHTMLReader.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/CSVGShapeLabel.h"
#include "engine/text/Characters.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

// Given to setRendition for files that are a single picture or drawing, before their body label is
// styled.
constexpr int prePaginated = 1;

// The number of a printed page may stand before a paragraph's first letter.
bool isInMark(const BaseLabel& label) {
    // Climbs through the inline tags only. A style on the block itself does not count, or the
    // whole paragraph would be taken for a mark.
    for (const BaseLabel* tag = &label; tag && !isBlockTag(tag->getKind()); tag = tag->getParent())
        if (isStyleOfMark(tag->getComputedStyle())) return true;
    return false;
}

// Goes by the ending alone, in any case, so "Page01.JPG" counts. Drawings in SVG are not among the
// endings and go through XHTMLReader.
bool isPictureFile(const std::string& path) {
    const std::string name = toLowerCase(path);
    constexpr std::string_view endings[] = {".jpg", ".jpeg", ".png", ".gif", ".webp", ".bmp"};
    return std::ranges::any_of(endings, [&](std::string_view ending) { return name.ends_with(ending); });
}

// The class must fit the kind, because other methods look at the kind and then cast without a
// check: addContent casts Input to CInputLabel, and the code for drawings casts Svg to CSVGLabel.
std::unique_ptr<BaseLabel> makeLabel(TagKind kind, int start, const SharedAttributes& attributes) {
    switch (kind) {
    case TagKind::Table:
        return std::make_unique<TableLabel>(start, attributes);
    case TagKind::Th:
    case TagKind::Td:
        return std::make_unique<TdLabel>(kind, start, attributes);
    case TagKind::Tr:
        return std::make_unique<TrLabel>(kind, start, attributes);
    case TagKind::A:
        return std::make_unique<ALabel>(start, attributes);
    case TagKind::Audio:
        return std::make_unique<AudioLabel>(start, attributes);
    case TagKind::Video:
        return std::make_unique<CVideoLabel>(start, attributes);
    case TagKind::Svg:
        return std::make_unique<CSVGLabel>(start, attributes);
    case TagKind::Input:
        return std::make_unique<CInputLabel>(start, attributes);
    case TagKind::SvgRect:
    case TagKind::SvgCircle:
    case TagKind::SvgEllipse:
    case TagKind::SvgLine:
    case TagKind::SvgPolyline:
    case TagKind::SvgPolygon:
    case TagKind::SvgPath:
    case TagKind::SvgImage:
        return makeShapeLabel(kind, start, attributes);
    default:
        return std::make_unique<BaseLabel>(kind, start, attributes);
    }
}

}

BookReader::BookReader(const std::string& defaultStyleSheetPath)
    : BaseReader(defaultStyleSheetPath),
      book(BookResources::getInstance().getEpubBook()),
      styleSheetKey(defaultStyleSheetPath) {}

// Stands here and not in the header, where XHTMLReader is only declared and a unique_ptr could not
// delete it.
BookReader::~BookReader() = default;

// The path is stored first, since pictures, links and log messages are resolved or named by it.
// The cover's picture must be known before the first image label is made, which compares its
// source with it.
int BookReader::openFile(const std::string& path) {
    filePath = path;
    if (book->coverPage() == path) coverImagePath = book->coverImage();
    // Comics and scanned books are often nothing but pictures, each a page of its own shape.
    if (isPictureFile(path)) return readPicture();
    useRulesOfFixedPages();
    // Kept as a member before reading starts, because startLabel asks it for the page's language
    // while readDocument is still running.
    xhtmlReader = std::make_unique<XHTMLReader>(*this);
    return finishReading(xhtmlReader->readDocument(path));
}

// Here the path only names the data and serves to resolve links. Pictures are not told apart by
// their ending, and no cover picture is looked up.
int BookReader::openBuffer(std::string_view data, const std::string& path) {
    filePath = path;
    useRulesOfFixedPages();
    xhtmlReader = std::make_unique<XHTMLReader>(*this);
    return finishReading(xhtmlReader->readDocument(data, path));
}

// Builds by hand what a page with one image would give: a body, an image label in it and a run
// over element 0. The labels stay open until finishReading ends them.
int BookReader::readPicture() {
    const PictureSize size = readPictureSize(filePath, usesResourceReader());
    // No label exists yet at this point, so finishReading has nothing to fit and answers
    // OpenFailed.
    if (size.width <= 0 || size.height <= 0) return finishReading(XMLReader::parseFailed);
    // Rendition and size come before the body, since styleLabel reads both when the label is
    // pushed.
    setRendition(prePaginated, getRenditionOrientation());
    setContentSize(size.width, size.height);
    startLabel(TagKind::Body, std::make_shared<TagAttributes>());
    addImage(std::make_unique<ImageElement>(0, 0, filePath, "", ""), std::make_shared<TagAttributes>());
    addTextLabel(0);
    return finishReading(XMLReader::documentRead);
}

// The order matters: labels get their last indexes first, because roles and fitPageToDrawing
// depend on finished ranges. Success needs both a document that was read and at least one label.
int BookReader::finishReading(int result) {
    endLabels(0);
    if (styler.hasBoxesOnPage() && PlacedTexts(*this).areUnreadable()) styler.returnBoxesToFlow();
    if (!labels.empty()) findRoles(*labels.front(), elements);
    fitPageToPicture();
    fitPageToDrawing();
    if (result == XMLReader::documentRead && !labels.empty()) return Opened;
    logProblem(filePath, "has no text that can be read");
    return OpenFailed;
}

// A fixed page that is nothing but one picture, and says no size of its own, is as large as that.
void BookReader::fitPageToPicture() {
    const BaseElement* first = getElement(0);
    const CSSStyle* style =
        first && first->getTagLabel() ? first->getTagLabel()->getComputedStyle() : nullptr;
    // A size that the page states itself wins over that of the picture.
    const bool isMissing = isPrePaginated() && !hasOwnContentSize();
    if (!isMissing || !style || first->getType() != ElementType::Image) return;
    // Hidden places and white space may follow the picture, such as the line breaks between
    // closing tags. Any visible character or other element means that the page holds more.
    const auto isBlank = [](const BaseElement* other) {
        return !other || (other->isText() && isWhiteSpace(getCharacter(*other)));
    };
    // Ends with null when neither the picture nor anything around it is out of the flow. A picture
    // placed by itself says nothing about the size of the page.
    const BaseLabel* tag = first->getTagLabel();
    while (tag && !tag->isOutOfFlow())
        tag = tag->getParent();
    if (tag || !std::all_of(elements.begin() + 1, elements.end(), isBlank)) return;
    const PictureSize own = static_cast<const ImageElement*>(first)->getSize();
    if (own.width <= 0 || own.height <= 0) return;
    const float width = style->getWidth(0), height = style->getHeight(0);
    // The styled width decides, then the styled height, and the proportions stay those of the
    // file. A picture of 1200 by 1600 with a width of 600 gives a scale of 0.5 and a page of 600
    // by 800. Without either, the page has the picture's own size.
    const float scale = width > 0    ? width / static_cast<float>(own.width)
                        : height > 0 ? height / static_cast<float>(own.height)
                                     : 1;
    // Fractions are cut off, but no side falls to zero: a length of 3 at a scale of 0.25 becomes
    // 1.
    const auto scaled = [=](int length) {
        return std::max(static_cast<int>(static_cast<float>(length) * scale), 1);
    };
    setContentSize(scaled(own.width), scaled(own.height));
}

// Empty for a picture file, which is opened without an XHTMLReader.
std::string BookReader::getDocumentTag() const {
    return xhtmlReader ? xhtmlReader->getScriptText() : std::string();
}

BaseLabel* BookReader::startLabel(TagKind kind, const SharedAttributes& attributes) {
    // Callers must expect null here. They may then not end a label for this tag, as none was
    // pushed.
    if (labels.size() >= maximumDepth) return nullptr;
    // The sheets gathered so far are put together now, before the body is the first of the page's
    // content to be styled.
    if (kind == TagKind::Body) composeStyleSheet();

    // The index that the next element will get. A label that stays empty therefore ends at one
    // less than its start.
    const int start = static_cast<int>(elements.size());
    // Only the root is given the document's language.
    BaseLabel* label =
        addLabel(makeLabel(kind, start, labels.empty() ? withLanguage(*attributes) : attributes));
    // An element that stands for the tag itself takes the label's start index. finishDrawing
    // counts on this when it looks up the element of a drawing and searches for words behind it.
    addContent(label);
    pushLabel(label);
    return label;
}

// Many templates say "en" for all their pages, whatever language the package names.
SharedAttributes BookReader::withLanguage(const TagAttributes& ofRoot) const {
    const std::string_view ofPage = xhtmlReader ? xhtmlReader->getLanguage() : std::string_view();
    const std::string ofBook = book->language();
    // With a book in "de", a page that says nothing or "en" counts as "de", while one that says
    // "fr" stays "fr". If the book names no language, "en" stays. Only the exact "en" is doubted,
    // not "en-US".
    const bool countsBook = ofPage.empty() || (ofPage == "en" && !ofBook.empty());
    return ofRoot.with(BaseLabel::DocumentLanguage, countsBook ? ofBook : ofPage);
}

// Some tags stand for something themselves.
void BookReader::addContent(BaseLabel* label) {
    switch (label->getKind()) {
    case TagKind::Hr:
        addElement(std::make_unique<HrElement>(), label);
        break;
    case TagKind::Br:
        addElement(std::make_unique<BrElement>(), label);
        break;
    case TagKind::Svg:
        addElement(std::make_unique<CSVGElement>(), label);
        // The drawing is what the block begins with, so a letter behind it is no first letter.
        awaitsFirstLetter = false;
        break;
    case TagKind::Input:
        // Without a control for this input the label simply stays without an element.
        if (auto control = CFormElement::make(static_cast<CInputLabel&>(*label)))
            addElement(std::move(control), label);
        break;
    default:
        break;
    }
}

// The label joins the tree before it is styled, so its styles are computed with its parent known.
// The first label pushed has no parent and becomes the root.
void BookReader::pushLabel(BaseLabel* label) {
    if (!labels.empty()) labels.back()->addChild(label);
    labels.push_back(label);
    styleLabel(*label);
    // Whether a drawing is a block shows at its end.
    if (label->getKind() != TagKind::Svg) label->markBlockUpwards(label->isBlockContainer());
    // Every block starts the wait anew, and inline tags leave it as it is: in a paragraph that
    // opens with a bold word, the letter inside the bold tag is still the paragraph's first.
    if (isBlockTag(label->getKind())) awaitsFirstLetter = styler.asksForFirstLetter();
}

// Tables and their cells also write into their styles.
void BookReader::styleLabel(BaseLabel& label, bool isPrivate) {
    const TagKind kind = label.getKind();
    // A private style belongs to this label alone. Whoever writes into a computed style has to ask
    // for one, as findDropCap does, or the change could reach other labels with the same style.
    isPrivate |= kind == TagKind::Table || kind == TagKind::Th || kind == TagKind::Td;
    // Handed over for every label, so that a page size set in the meantime counts from the next
    // label on.
    styler.setFixedPageSize(getContentBox().width(), getContentBox().height());
    styler.computeLabelStyles(label, getPageStyle(), isPrePaginated(), isPrivate);
}

void BookReader::finishStyles() {
    // Whether a child is the last one shows only now. The drop cap is judged afterwards.
    for (BaseLabel* last : styler.findChildrenToRestyle(*labels.back()))
        styleAgain(*last);
    findDropCap(*labels.back());
}

// Most books make drop caps of a large letter that floats at the start of its paragraph. Its size fits the
// lines beside it on no screen but the maker's.
void BookReader::findDropCap(BaseLabel& label) {
    constexpr int mostCharacters = 3;
    constexpr float smallest = 1.8f, heightOfCapitals = 0.7f; // of the type size
    const CSSStyle* style = label.getComputedStyle();
    // Only an inline label that floats left can be a drop cap, and fixed pages keep what their
    // maker measured.
    if (isPrePaginated() || isBlockTag(label.getKind()) || !style || style->cssFloat != CSSFloat::Left)
        return;
    const int first = label.getStartIndex();
    // The label may still be open, with no end index yet; then it reaches to the last element
    // read. The letter made by labelFirstLetter already has its end. The value is one past the
    // last element.
    const int end = label.getEndIndex() < first ? static_cast<int>(elements.size()) : label.getEndIndex() + 1;
    // Up to three elements leave room for a quotation mark and an apostrophe beside the letter. An
    // empty label has nothing to enlarge.
    if (end == first || end > first + mostCharacters) return;
    const BaseLabel* block = label.getParent();
    while (block && !isBlockTag(block->getKind()))
        block = block->getParent();
    const CSSStyle* text = block ? block->getComputedStyle() : nullptr;
    // A picture or a hidden place among them makes it no letter.
    const bool isLetter =
        std::all_of(elements.begin() + first, elements.begin() + end,
                    [](const BaseElement* element) { return element && element->isText(); });
    // Nothing but marks, such as a page number, may stand between the start of the block and the
    // letter. If the letter is the block's first element, the range is empty and the test holds.
    const bool startsBlock =
        text && std::all_of(elements.begin() + block->getStartIndex(), elements.begin() + first,
                            [](const BaseElement* element) {
                                return element && element->getTagLabel() && isInMark(*element->getTagLabel());
                            });
    if (!isLetter || !startsBlock || style->fontSize < smallest * text->fontSize) return;
    // The letter already covers the first line, so only the height by which its capitals exceed
    // those of the text needs further lines. With type of 80 beside text of 16 and lines of 24,
    // that is 0.7 * 64 / 24 = 1.87, and 2.87 rounds to 3 lines. Less than two is raised to two.
    const float more = heightOfCapitals * (style->fontSize - text->fontSize) / getLineHeight(*text);
    // The number of lines is written into the style, so the label first gets one of its own. The
    // style is then fetched again, because the pointer from above belongs to the earlier
    // computation.
    styleLabel(label, true);
    label.getComputedStyle()->dropCapsLines = std::max(2, static_cast<int>(std::lround(1 + more)));
    label.markDropCap();
}

// Tables have their places already, and drawings have sheets of their own.
void BookReader::styleAgain(BaseLabel& label) {
    const TagKind kind = label.getKind();
    const bool isDone = kind == TagKind::LabelText || kind == TagKind::Table || kind == TagKind::Svg;
    // Skipped labels cost nothing. When the work is spent, this label and all below it keep the
    // styles they have, so a huge file cannot restyle itself without end.
    if (isDone || !restyleWork.trySpend(1)) return;
    const CSSStyle* before = label.getComputedStyle();
    styleLabel(label);
    // A width that the cell had before is carried over, unless its new style brings one.
    if (kind == TagKind::Th || kind == TagKind::Td) label.getComputedStyle()->setWidthIfUnset(before->width);
    for (BaseLabel* child : label.getChildren())
        styleAgain(*child);
}

// Gives each closed label its last index, which is that of the newest element. The root gets its
// end as well but is never popped, so a call with 0 leaves one label open.
void BookReader::endLabels(size_t remaining) {
    while (labels.size() > remaining) {
        BaseLabel& label = *labels.back();
        int last = static_cast<int>(elements.size()) - 1;
        // A picture or a film has the places of what stands in for it behind it.
        const bool isObject = label.getKind() == TagKind::Img || label.getKind() == TagKind::Video;
        // An image at index 10 with hidden places 11 to 14 behind it ends at 10. The start index
        // is never passed, even if its own element is empty.
        while (isObject && last > label.getStartIndex() && !elements[static_cast<size_t>(last)])
            --last;
        label.setEndIndex(last);
        if (labels.size() == 1) return;
        labels.pop_back();
    }
}

void BookReader::addTextLabel(int first) {
    const int last = static_cast<int>(elements.size()) - 1;
    // When a first letter is split off, the run begins behind it. If nothing is left, the range is
    // empty and no run is made.
    addTextLabel(awaitsFirstLetter ? labelFirstLetter(first, last) : first, last);
}

// The first letter of a block has a label of its own, with the marks before it, when a sheet has rules for
// it. Answers what follows.
int BookReader::labelFirstLetter(int first, int last) {
    // Hidden places are passed over too. The answer is one past last when nothing else is found.
    const auto skip = [&](int i, bool (*isSkipped)(char32_t)) {
        while (i <= last && (!elements[i] || isSkipped(getCharacter(*elements[i]))))
            ++i;
        return i;
    };
    // The first place that is no space, then the first that is neither space nor punctuation. For
    // a space, a quotation mark and "Once" at 5 to 10, start is 6 and end is 7: the space gets a
    // run of its own, the letter's label holds 6 and 7, and 8 is returned.
    const int start = skip(first, isSpaceChar), end = skip(start, isPunctuationOrSpace);
    // A page number does not use up the wait; the letter after it is still to come.
    if (labels.empty() || isInMark(*labels.back())) return first;
    if (end > last) {
        // Behind marks that stand in another tag, a large letter would float beside them.
        if (start <= last && elements[start]->isText()) awaitsFirstLetter = false;
        return first;
    }
    // The wait is over once something other than marks is found, even if it is a picture or no
    // rule fits this label.
    awaitsFirstLetter = false;
    BaseLabel& around = *labels.back();
    if (!elements[end]->isText() || labels.size() >= maximumDepth || !styler.hasFirstLetterRules(around))
        return first;

    // Does nothing if no space leads, since the range is then empty.
    addTextLabel(first, start - 1);
    BaseLabel* letter =
        addLabel(std::make_unique<BaseLabel>(TagKind::Span, start, LabelStyler::firstLetterAttributes()));
    pushLabel(letter);
    if (!around.hasWesternQuotes()) letter->clearWesternQuotes();
    addTextLabel(start, end);
    // findDropCap measures the label by its end, so this has to come first.
    letter->setEndIndex(end);
    findDropCap(*letter);
    labels.pop_back();
    return end + 1;
}

// A run is a leaf: it joins the innermost label but is not pushed, so later content never lands in
// it. Hidden places lie within its range without belonging to it.
void BookReader::addTextLabel(int first, int last) {
    if (last < first || labels.empty()) return;
    BaseLabel* run = addLabel(std::make_unique<BaseLabel>(TagKind::LabelText, first, last));
    labels.back()->addChild(run);
    for (int i = first; i <= last; ++i)
        if (elements[i]) elements[i]->setLabel(run);
}

void BookReader::writeAround(int first, int last, std::u32string_view before, std::u32string_view after) {
    constexpr size_t most = 12; // more would be no formula, but fill the page
    FormulaElement *start = getFormulaElement(first), *end = getFormulaElement(last);
    // Both ends must be formula elements, or nothing is written at all. The limit counts what
    // earlier calls have put there.
    if (!start || !end || start->before.size() + end->after.size() >= most) return;
    // Later calls write further out: round brackets and then square ones give "[(" before the
    // formula and ")]" behind it.
    start->before.insert(0, before);
    for (const char32_t character : after)
        end->after.push_back({character, labels.back()});
}

void BookReader::addBreak(bool withBlankLine) {
    addElement(std::make_unique<BrElement>(withBlankLine), nullptr);
}

// The image's label stays open, and the caller ends it. When labels are nested too deeply, the
// picture is left out.
void BookReader::addImage(std::unique_ptr<ImageElement> image, SharedAttributes attributes) {
    if (labels.size() >= maximumDepth) return;
    // Must come before the image is moved away, and before the element is added, so that the
    // label's index is the image's.
    BaseLabel* label = pushImageLabel(*image, static_cast<int>(elements.size()), std::move(attributes));
    image->setReadThroughPlatform(usesResourceReader());
    addElement(std::move(image), label);
}

BaseLabel* BookReader::pushImageLabel(const ImageElement& image, int index, SharedAttributes attributes) {
    if (!coverImagePath.empty() && image.getSrc() == coverImagePath) {
        // Attributes are shared between labels, so the class goes into a copy. It is added before
        // the label is pushed and styled, so that rules for it apply.
        auto ofCover = std::make_shared<TagAttributes>(*attributes);
        ofCover->className += " frontCover";
        attributes = std::move(ofCover);
    }
    addImageRecord(image.getSrc());
    BaseLabel* label = addLabel(
        std::make_unique<ImageLabel>(index, image.getSrc(), image.getAltText(), std::move(attributes)));
    pushLabel(label);
    return label;
}

// In place of the label's first element, and of all that it holds.
void BookReader::showAsPicture(BaseLabel& label, std::unique_ptr<ImageElement> image,
                               SharedAttributes attributes) {
    // The label must be the innermost open one, since pushLabel hangs the picture under the last
    // of labels. There must also be a place at its start index to replace, though that may be
    // empty.
    const int index = label.getStartIndex();
    label.removeChildren();
    BaseLabel* picture = pushImageLabel(*image, index, std::move(attributes));
    replaceElement(index, std::move(image));
    addTextLabel(index, index);
    // Closed at once over its single element, which leaves the given label innermost again for its
    // caller to end.
    picture->setEndIndex(index);
    labels.pop_back();
}

void BookReader::startDrawingFile() {
    isDrawingFile = true;
    // Set before the body starts, which is styled as part of a fixed page.
    setRendition(prePaginated, getRenditionOrientation());
    startLabel(TagKind::Body, std::make_shared<TagAttributes>());
}

void BookReader::addVideo(std::unique_ptr<VideoElement> video, BaseLabel* label) {
    video->setReadThroughPlatform(usesResourceReader());
    addElement(std::move(video), label);
}

// Words such as "Your reader does not support audio."
bool BookReader::isExcuse(const BaseLabel& label) const {
    std::string words;
    // The label is still open, so everything up to the newest element is inside it. Anything but
    // text, such as a picture, is real content and no excuse.
    for (size_t i = static_cast<size_t>(label.getStartIndex()); i < elements.size(); ++i) {
        if (!elements[i]) continue;
        if (!elements[i]->isText()) return false;
        appendUtf8(getCharacter(*elements[i]), words);
    }
    constexpr std::string_view signs[] = {"support", "unterstütz", "soport", "prend pas en charge",
                                          "browser", "html5",      "不支持"};
    const auto isIn = [&](std::string_view sign) { return containsIgnoreCase(words, sign); };
    // No words at all count as an excuse too. A transcript without any of the signs does not, and
    // stays readable.
    return trimWhiteSpace(words).empty() || std::ranges::any_of(signs, isIn);
}

void BookReader::finishSound(AudioLabel& sound) {
    if (labels.size() >= maximumDepth || !isExcuse(sound)) return;
    const size_t first = static_cast<size_t>(sound.getStartIndex());
    // Emptied and not erased, so that the elements keep their indexes and the ranges of labels
    // stay true.
    std::fill(elements.begin() + sound.getStartIndex(), elements.end(), nullptr);
    if (!sound.hasControls()) return; // it only plays
    // A sound tag with nothing in it has no place that the icon could take over.
    if (first == elements.size()) addHiddenCharacter();
    auto icon = std::make_unique<ImageElement>(
        0, 0, Settings::getInstance().getResourceFolder() + "/FormIcon/sound.png", "♪", "");
    auto attributes = std::make_shared<TagAttributes>();
    attributes->className = "rareFont zq-fixedColor"; // as large as text, and without paper by night
    attributes->style = "width: 1.6em";               // for a finger
    showAsPicture(sound, std::move(icon), std::move(attributes));
}

// Looks at direct children only. If the second of three choices is marked, the first gets the
// attribute "hidden"; if the first is marked itself, or none is, the list stays as it is.
void BookReader::finishChoices(BaseLabel& list) {
    const auto isChoice = [](const BaseLabel* label) { return label->getTagName() == "option"; };
    const auto isMarked = [&](const BaseLabel* label) {
        return isChoice(label) && label->getAttributes()->find("selected");
    };
    const std::vector<BaseLabel*>& children = list.getChildren();
    const auto first = std::ranges::find_if(children, isChoice);
    if (first == children.end() || isMarked(*first) || std::ranges::none_of(children, isMarked)) return;
    (*first)->changeTag((*first)->getKind(), (*first)->getAttributes()->with("hidden", ""));
    // The new attribute only has an effect through the style rules, which were applied before it
    // was there.
    styleAgain(**first);
}

bool BookReader::hasPicture(const std::string& path) const {
    return !path.empty() && readPictureSize(path, usesResourceReader()).width > 0;
}

std::string BookReader::resolveLink(const std::string& written) const {
    const std::string link(trimWhiteSpace(written));
    // Embedded data has no place in the file system, so it is handled before the link is resolved
    // against this file's path.
    if (isEmbeddedFile(link)) return keepEmbeddedFile(link);
    std::string path = findLinkedFile(filePath, link, false);
    if (isRemoteUrl(path)) return path;
    // The limit holds only for a file that belongs to the book itself. Remote addresses have been
    // returned above.
    bool leavesBook = book->contains(filePath) && !book->contains(path);
    return leavesBook ? std::string() : path;
}

SymbolFont BookReader::symbolFontOf(const CSSStyle& style) const {
    // Only the first family named counts; a symbol font further back in the list is not looked at.
    if (style.fontFamilies.empty()) return SymbolFont::None;
    const std::string& family = style.fontFamilies.front();
    const SymbolFont font = findSymbolFont(family);
    if (font == SymbolFont::None || !styleSheet) return font;
    // Word processors describe the fonts of their system without a file.
    const auto isOwn = [&](const CSSFontFace& face) {
        // A face without a source brings no font along, so it does not count as the book's own.
        return !face.src.empty() && equalsIgnoreCase(face.family, family);
    };
    return std::ranges::any_of(styleSheet->fontFaces(), isOwn) ? SymbolFont::None : font;
}

// Each value is kept with the index of its element, which is why indexes must not shift. Check
// boxes are kept in either state, as one may be checked from the start, but of radio buttons only
// the chosen ones.
std::vector<FormValue> BookReader::getFormValues() const {
    std::vector<FormValue> values;
    for (int i = 0; i < static_cast<int>(elements.size()); ++i) {
        switch (elements[i] ? elements[i]->getType() : ElementType::None) {
        case ElementType::TextInput:
            values.push_back({i, FormValue::Text, static_cast<CTextInputElement*>(elements[i])->getValue()});
            break;
        case ElementType::CheckBoxInput:
            values.push_back(
                {i, FormValue::CheckBox, {}, static_cast<CChoiceElement*>(elements[i])->isChecked()});
            break;
        case ElementType::RadioInput:
            if (static_cast<CChoiceElement*>(elements[i])->isChecked())
                values.push_back({i, FormValue::Radio, {}});
            break;
        default:
            break;
        }
    }
    return values;
}

// Kind and type must agree, so a value whose index now leads to no element or to another control
// is passed over.
void BookReader::restoreFormValues(const std::vector<FormValue>& values) {
    for (const FormValue& value : values) {
        BaseElement* element = getElement(value.elementIndex);
        ElementType type = element ? element->getType() : ElementType::None;
        if (value.kind == FormValue::Text && type == ElementType::TextInput)
            static_cast<CTextInputElement*>(element)->setValue(value.text);
        if (value.kind == FormValue::CheckBox && type == ElementType::CheckBoxInput)
            static_cast<CChoiceElement*>(element)->setChecked(value.isChecked);
        if (value.kind == FormValue::Radio && type == ElementType::RadioInput)
            static_cast<CRadioInputElement*>(element)->choose(elements);
    }
}

void BookReader::recomputeFontSizes() {
    BaseReader::recomputeFontSizes();
    styler.restyle(getPageStyle());
}

}
