/*
 * Says what each tag does when it begins and ends, as a table from its name to a kind and one or
 * two functions. XHTMLReader looks an action up and calls its start function with the tag's
 * attributes, and its end function while the labels of the tag are still open. The functions open
 * labels and add elements in the BookReader, and set the reader's mode where the content is a
 * drawing, a style sheet or hidden. The reader restores that mode at the end tag. Attributes are
 * shared, so a function that needs others makes a changed copy.
 */
#include "engine/readers/XHTMLTagActions.h"

#include "engine/css/CSSParsing.h"
#include "engine/css/CSSStyle.h"
#include "engine/css/MediaQuery.h"
#include "engine/css/PageStyle.h"
#include "engine/model/ALabel.h"
#include "engine/model/MediaLabel.h"
#include "engine/model/TableLabel.h"
#include "engine/model/TdLabel.h"
#include "engine/readers/BookReader.h"
#include "engine/readers/XHTMLReader.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/CSVGShapeLabel.h"
#include "engine/svg/SVGGradient.h"
#include "engine/svg/SVGPattern.h"
#include "engine/text/ByteSet.h"
#include "engine/text/Numbers.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <unordered_map>

namespace engine {

namespace {

using Mode = XHTMLReader::Mode;

// An empty text for an attribute that is missing.
std::string_view valueOf(const SharedAttributes& attributes, std::string_view name) {
    // A missing attribute and an empty one look the same to the caller. The view lasts as long as
    // the attributes.
    const std::string* value = attributes->find(name);
    return value ? std::string_view(*value) : std::string_view();
}

// The size that a picture's tag gives in pixels, if it gives both sides, or as shares of the room. Negative
// sizes count as none, and none is larger than what can be reckoned with.
struct DeclaredSize {
    static constexpr int largestSide = 100000;
    static constexpr float largestFactor = 100;

    int width = 0;
    int height = 0;
    float widthFactor = 0;
    float heightFactor = 0;

    explicit DeclaredSize(const SharedAttributes& attributes) {
        const std::string* widthText = attributes->find("width");
        const std::string* heightText = attributes->find("height");
        if (widthText) widthFactor = std::clamp(parsePercent(*widthText), 0.0f, largestFactor);
        if (heightText) heightFactor = std::clamp(parsePercent(*heightText), 0.0f, largestFactor);
        // One side alone gives no pixels, and neither does a width in percent: "300" and "200"
        // give 300 by 200, "300" without a height gives 0 by 0.
        if (!widthText || !heightText || widthFactor != 0) return;
        width = std::clamp(leadingInteger(*widthText), 0, largestSide);
        // With a height in percent the width in pixels stands alone, which openVideo has to allow
        // for.
        if (heightFactor == 0) height = std::clamp(leadingInteger(*heightText), 0, largestSide);
    }
};

void openLabel(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    reader.getOwner().startLabel(kind, attributes);
}

// What the page's script lets appear as soon as it opens shows here as it would look in the end.
void openBox(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    // The end state takes the place of the start state, and the class that hides the box goes.
    // Classes "box start _idGenStateHide" with the end state "end" become "end box".
    const std::string_view end = valueOf(attributes, "data-idgenanimationendstate");
    if (end.empty() || !attributes->find("data-animationonpageloadactions"))
        return openLabel(reader, kind, attributes);
    // Other tags may share these attributes, so a copy is changed.
    auto shown = std::make_shared<TagAttributes>(*attributes);
    shown->className = end;
    for (const std::string_view name : splitString(attributes->className, " "))
        if (name != "_idGenStateHide" && name != valueOf(attributes, "data-idgenanimationstartstate"))
            shown->className.append(" ").append(name);
    openLabel(reader, kind, shown);
}

void openLink(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    BookReader& owner = reader.getOwner();
    // The cast relies on startLabel making an ALabel for this kind. It may also give null, and the
    // name below is noted even then.
    auto* link = static_cast<ALabel*>(owner.startLabel(kind, attributes));
    if (link) link->setHref(attributes->find("href"), owner.getFilePath());
    // Older books mark the places that links lead to so.
    if (const std::string* name = attributes->find("name")) owner.addLooseAnchor(*name);
}

// Many books write the marks into the text themselves.
void closeQuote(XHTMLReader& reader) {
    const BookReader& owner = reader.getOwner();
    if (owner.getLabels().empty()) return;
    const BaseLabel& quote = *owner.getLabels().back();
    // The end is the index of the last element, so an empty quote has its start behind its end and
    // gets no marks.
    const int start = quote.getStartIndex(), end = static_cast<int>(owner.getElements().size()) - 1;
    const CSSStyle* style = quote.getComputedStyle();
    // The last label may be another one than the quote's if none was opened for it.
    if (quote.getKind() != TagKind::Q || start > end || !style || style->quotes == CSSQuotes::None) return;
    const auto isMark = [&](int index) {
        const BaseElement* element = owner.getElement(index);
        return element && QuoteMarks::isQuoteMark(getCharacter(*element));
    };
    BaseElement *first = owner.getElement(start), *last = owner.getElement(end);
    // Marks are fastened to the first and last letter, so a quote that begins or ends with a
    // picture has none. One that begins with a mark of its own is left as it is.
    if (!first || !last || !first->isText() || !last->isText() || isMark(start)) return;
    // A mark right before the quote counts as its own if no space and no new block lies between.
    const bool touchesMark = isMark(start - 1) && !first->followsSpace() &&
                             owner.getElement(start - 1)->getBlock() == first->getBlock();
    if (touchesMark) return;
    // The quote itself is still open and is taken off the count: the outermost has depth 0, one
    // inside it depth 1.
    const int depth =
        static_cast<int>(std::ranges::count(owner.getLabels(), TagKind::Q, &BaseLabel::getKind)) - 1;
    const uint8_t marks = QuoteMarks::findStyle(reader.getLanguage());
    // In a quote of one letter both calls go to the same element.
    first->getQuotes().addBefore(marks, depth);
    last->getQuotes().addAfter(marks, depth);
}

void addImage(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    const std::string* source = attributes->find("src");
    if (!source) source = attributes->find("xlink:href");
    // Without a source there is nothing to show, and no element is added.
    if (!source) return;
    BookReader& owner = reader.getOwner();
    DeclaredSize size(attributes);
    auto image =
        std::make_unique<ImageElement>(size.width, size.height, owner.resolveLink(*source),
                                       std::string(valueOf(attributes, "alt")), valueOf(attributes, "cut"));
    image->setWidthFactor(size.widthFactor);
    image->setHeightFactor(size.heightFactor);
    owner.addImage(std::move(image), attributes);
}

// Shared by sound and film. The caller must allow for null when no label was opened.
MediaLabel* openMedia(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    BookReader& owner = reader.getOwner();
    auto* media = static_cast<MediaLabel*>(owner.startLabel(kind, attributes));
    if (!media) return nullptr;
    const auto isSet = [&](std::string_view flag) {
        const std::string* value = attributes->find(flag);
        // As HTML has it, a flag is set when it is empty or repeats its own name; "false" as a
        // value doesn't set it.
        return value && (value->empty() || *value == flag);
    };
    media->setFlags(isSet("controls"), isSet("autoplay"), isSet("loop"));
    if (const std::string* source = attributes->find("src")) media->setSrc(owner.resolveLink(*source));
    // Read back from the label, so it is judged by the resolved link. setMediaSource has to judge
    // again.
    media->setRemote(isRemoteUrl(media->getSrc()));
    return media;
}

void openAudio(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    openMedia(reader, kind, attributes);
}

void closeAudio(XHTMLReader& reader) {
    BookReader& owner = reader.getOwner();
    BaseLabel* label = owner.getLabels().back();
    // If no label was opened for the sound, the last one belongs to another tag. The sound is
    // finished at its end because the sources inside it come after its start.
    if (label->getKind() == TagKind::Audio) owner.finishSound(static_cast<AudioLabel&>(*label));
}

void closeChoices(XHTMLReader& reader) {
    BookReader& owner = reader.getOwner();
    // Waits for the end tag, when the options stand among the elements.
    if (!owner.getLabels().empty()) owner.finishChoices(*owner.getLabels().back());
}

void openVideo(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    BookReader& owner = reader.getOwner();
    auto* label = static_cast<CVideoLabel*>(openMedia(reader, kind, attributes));
    if (!label) return;
    DeclaredSize size(attributes);
    // A width without a height in pixels gives no shape, so the film then counts as having no
    // size.
    if (size.height == 0) size.width = 0;
    label->setSize(static_cast<float>(size.width), static_cast<float>(size.height));
    if (const std::string* poster = attributes->find("poster")) label->setPoster(owner.resolveLink(*poster));

    auto video = std::make_unique<VideoElement>(label->getSrc(), label->getPoster(), label->getWidth(),
                                                label->getHeight());
    video->setFlags(label->hasControls(), label->isAutoplay(), label->isLoop());
    video->setWidthFactor(size.widthFactor);
    const int index = label->getStartIndex();
    owner.addVideo(std::move(video), label);
    // The label must be set before the text is hidden, since the reader's labelText gives hidden
    // elements none.
    owner.addTextLabel(index);
    // The film's element doesn't stand for a letter of the text inside, so all of its letters take
    // places.
    reader.hideSubstitute(false);
}

// Another source of the video or audio that is open.
void setMediaSource(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    BookReader& owner = reader.getOwner();
    BaseLabel* label = owner.getLabels().empty() ? nullptr : owner.getLabels().back();
    bool isVideo = label && label->getKind() == TagKind::Video;
    // A source outside of film and sound, as in a "picture", changes nothing.
    if (!isVideo && !(label && label->getKind() == TagKind::Audio)) return;
    auto* media = static_cast<MediaLabel*>(label);
    const std::string* source = attributes->find("src");
    // A sound keeps the source it has when this one names none.
    if (isVideo || (source && !source->empty())) media->setSrc(source ? owner.resolveLink(*source) : "");
    media->setRemote(isRemoteUrl(media->getSrc()));
}

// A bare number is pixels, at 16 to the em.
CSSLength parseLength(const std::string* text) {
    if (!text) return {};
    CSSLength length = parseCSSLength(*text);
    // "24" has no unit and becomes 24 / 16 = 1.5 em. A zero ends up here too and stays zero.
    return length.value != 0 ? length : CSSLength{CSSLength::Em, stringToInt(*text) / 16.0f};
}

void openTable(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    auto* table = static_cast<TableLabel*>(reader.getOwner().startLabel(kind, attributes));
    if (!table) return;
    std::string_view borderText = valueOf(attributes, "border");
    int pixels = stringToInt(borderText);
    // "2" is two pixels. What isn't a number from 1 on is read as a length of a style sheet.
    CSSLength border =
        pixels >= 1 ? CSSLength{CSSLength::Px, static_cast<float>(pixels)} : parseCSSLength(borderText);
    // Zero when the table says nothing; then a tag that centres the table decides, while an
    // alignment of its own goes first.
    const int align = parseCSSTextAlign(valueOf(attributes, "align"));
    table->setTableAttributes(
        border, parseLength(attributes->find("cellpadding")), parseLength(attributes->find("cellspacing")),
        parseLength(attributes->find("width")), isCentredByTag(*table) && !align ? TextAlign::Center : align);
}

// The grid needs all cells with their spans, so it is built when the table ends.
void closeTable(XHTMLReader& reader) {
    BookReader& owner = reader.getOwner();
    BaseLabel* label = owner.getLabels().back();
    if (label->getKind() != TagKind::Table) return;
    static_cast<TableLabel*>(label)->buildGrid(owner.getElements());
}

void openCell(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    auto* cell = static_cast<TdLabel*>(reader.getOwner().startLabel(kind, attributes));
    if (!cell) return;
    cell->setCellAttributes(
        parseCSSTextAlign(valueOf(attributes, "align")), parseCSSVerticalAlign(valueOf(attributes, "valign")),
        parseLength(attributes->find("width")), stringToInt(valueOf(attributes, "colspan"), 1),
        stringToInt(valueOf(attributes, "rowspan"), 1));
    // The word isn't a number, so the call above can't tell it from a span of its own.
    if (valueOf(attributes, "colspan") == "all") cell->setSpansRow();
}

// Shapes reckon in the drawing's own pixels. Lengths in other units and shares of the drawing are turned into
// them.
SharedAttributes inDrawnPixels(const BookReader& owner, const SharedAttributes& attributes) {
    // A radius without a direction, "r", is measured across.
    static constexpr std::string_view across[] = {"cx", "r", "rx", "width", "x", "x1", "x2"},
                                      down[] = {"cy", "height", "ry", "y", "y1", "y2"};
    // "12" and lists such as "10,20" pass as they are; "2em" and "50%" hold other characters and
    // are looked at.
    static constexpr ByteSet withoutUnit("+-.,0123456789 \t\r\n");
    const auto& open = owner.getLabels();
    // The innermost open drawing is the measure. A drawing's own label isn't open yet when its
    // attributes come here, so an outermost one keeps its lengths as written.
    const auto drawing = std::ranges::find(open.rbegin(), open.rend(), TagKind::Svg, &BaseLabel::getKind);
    std::shared_ptr<TagAttributes> changed;
    for (size_t i = 0; drawing != open.rend() && i < attributes->all.size(); ++i) {
        const auto& [name, text] = attributes->all[i];
        if (withoutUnit.findFirstNotOf(text) == text.npos) continue; // often a place for each letter
        const bool isAcross = std::ranges::find(across, name) != std::end(across);
        if (!isAcross && std::ranges::find(down, name) == std::end(down)) continue;
        const float pixels = static_cast<const CSVGLabel&>(**drawing).findLength(text, isAcross);
        // Where the number is the same in pixels, the text stays and no copy is needed.
        if (pixels == stringToFloat(text)) continue;
        // Copied at the first change, as most shapes need none and the attributes are shared.
        if (!changed) changed = std::make_shared<TagAttributes>(*attributes);
        changed->all[i].second = std::to_string(pixels);
    }
    return changed ? changed : attributes;
}

void openShape(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    openLabel(reader, kind, inDrawnPixels(reader.getOwner(), attributes));
}

void openDrawing(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    openShape(reader, kind, attributes);
    // Lasts until the end tag, where the reader returns to the mode before. Inside, names are
    // looked up with the prefix "svg:".
    reader.setMode(Mode::Drawing);
}

void closeDrawing(XHTMLReader& reader) {
    BookReader& owner = reader.getOwner();
    BaseLabel* label = owner.getLabels().back();
    // The shapes inside are all known by now, which is why the drawing is finished here and not at
    // its start.
    if (label->getKind() == TagKind::Svg) owner.finishDrawing(static_cast<CSVGLabel&>(*label));
}

void openDrawnPicture(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    BookReader& owner = reader.getOwner();
    auto* picture = static_cast<CSVGImageLabel*>(owner.startLabel(kind, inDrawnPixels(owner, attributes)));
    // The older way to write the link goes first if a picture has both.
    const std::string* source = attributes->find("xlink:href");
    if (!source) source = attributes->find("href");
    if (picture && source) picture->setSource(owner.resolveLink(*source));
}

// Not an attribute of any book: openSwitch adds it to the label, and isInSwitch looks for it
// there.
constexpr std::string_view switchMark = "zq-switch";

bool isInSwitch(const BookReader& owner) {
    const auto& open = owner.getLabels();
    // Asks just the innermost label, so the content must stand directly in the switch, not in a
    // group inside it.
    return !open.empty() && open.back()->getAttributes()->find(switchMark);
}

void breakAfterText(BookReader& owner) {
    const BaseElement* last = owner.getElement(static_cast<int>(owner.getElements().size()) - 1);
    // Nothing is added at the beginning or behind a break or picture, so no empty lines arise.
    if (last && last->isText()) owner.addBreak();
}

void openDrawnGroup(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    openShape(reader, TagKind::Span, attributes);
}

void openDefinitions(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    // Definitions inside others, such as a gradient in "defs", belong to the outer ones and get a
    // plain label. The mode is already set and ends with the outer tag.
    if (reader.getMode() == Mode::Definitions) return openLabel(reader, TagKind::Span, attributes);
    reader.getOwner().startDefinitions(attributes);
    reader.setMode(Mode::Definitions);
}

void openRoundGradient(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    // Both sorts of gradient are opened as definitions, and the mark keeps this one apart from the
    // straight one.
    openDefinitions(reader, kind, attributes->with(SVGGradient::RoundMark));
}

void openPattern(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    openDefinitions(reader, kind, attributes->with(SVGPatternMark));
}

// Words that can't stand where the drawing puts them are shown as plain text, line by line.
void openDrawnText(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    BookReader& owner = reader.getOwner();
    // Must be asked before the next line, which opens a label that isn't the switch's. The last
    // element is null when hidden words came before.
    const bool isBehindHidden = isInSwitch(owner) && !owner.getElements().back();
    openShape(reader, TagKind::Span, attributes);
    const std::string* height = attributes->find("y");
    // The answer isn't needed, as a text begins a new line anyway. The height is noted for its
    // parts: after a text at "40", a part at "40" goes on in the line and one at "60" breaks it.
    reader.startDrawnLine(height ? *height : std::string());
    // Between the same words twice there is a line end too, for the sake of stored places.
    if (isBehindHidden) owner.addBreak();
    breakAfterText(owner);
}

void openDrawnTextPart(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    openShape(reader, TagKind::Span, attributes);
    const std::string* height = attributes->find("y");
    // A part without a height of its own stays on the line.
    if (height && reader.startDrawnLine(*height)) breakAfterText(reader.getOwner());
    // Moved down by "dy" and set back to an "x", the words begin another line without saying its
    // height. They are parted by a space that takes no place.
    if (!height && attributes->find("x") && attributes->find("dy")) reader.partWords();
}

void openSwitch(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    openLabel(reader, TagKind::Span, attributes->with(switchMark));
}

// A page in the drawing. Of its words the first line is placed, which is mostly all of them. In a "switch"
// the same words follow as the drawing's own.
void openForeignObject(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    // The words that follow in the switch are shown instead, but the hidden ones still take their
    // places.
    if (isInSwitch(reader.getOwner())) return reader.setMode(Mode::Hidden);
    constexpr float usualLine = 20, baseline = 0.75f;
    const float top = stringToFloat(valueOf(attributes, "y"));
    const float height = stringToFloat(valueOf(attributes, "height"), usualLine);
    // The top of the box becomes the baseline of its first line: at 100 and 60 high it is 100 +
    // 0.75 * 20 = 115, at 100 and 10 high 107.5.
    const float line = top + baseline * std::min(height, usualLine);
    // The label is placed like a drawn text, whose "y" is the baseline, so the box's own value is
    // replaced.
    openLabel(reader, TagKind::Span, attributes->with("y", std::to_string(line)));
    reader.partWords();
}

void enterHead(XHTMLReader& reader, TagKind, const SharedAttributes&) { reader.setMode(Mode::Head); }

// The tags inside mean nothing while this mode lasts, but their letters are counted as places.
void hideContent(XHTMLReader& reader, TagKind, const SharedAttributes&) { reader.setMode(Mode::Hidden); }

// One that is a picture. What it holds is for readers that can't show that.
void openObject(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes) {
    BookReader& owner = reader.getOwner();
    // An "object" names its file in "data", an "embed" in "src".
    const bool isObject = attributes->find("data");
    const std::string* source = attributes->find(isObject ? "data" : "src");
    const std::string_view type = valueOf(attributes, "type");
    const bool mayBePicture = source && (type.empty() || startsWithIgnoreCase(type, "image/"));
    if (!mayBePicture || !owner.hasPicture(owner.resolveLink(*source))) {
        // The reader notes the id by itself for tags without an action only. When this isn't a
        // picture, what the tag holds is read as usual.
        if (!attributes->id.empty()) owner.addLooseAnchor(attributes->id);
        return;
    }
    // addImage looks for "src", so the file is handed on under that name.
    const auto picture = attributes->with("src", *source);
    // The kind is that of any picture, so the tag's own name has to be kept here.
    picture->tagName = isObject ? "object" : "embed";
    const int index = static_cast<int>(owner.getElements().size());
    addImage(reader, kind, picture);
    // As in openVideo, the label comes before the text is hidden.
    owner.addTextLabel(index);
    // The picture takes the place of the first letter of the hidden text.
    reader.hideSubstitute(true);
}

bool isForPage(XHTMLReader& reader, const SharedAttributes& attributes) {
    return isMediaMet(valueOf(attributes, "media"), mediaPageOf(reader.getOwner().getPageStyle()));
}

void enterStyle(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    const Mode mode = reader.getMode() == Mode::Head ? Mode::Style : Mode::HiddenStyle;
    // A sheet for other media is hidden like any text, and leaveStyle then finds neither of its
    // two modes and adds nothing.
    reader.setMode(isForPage(reader, attributes) ? mode : Mode::Hidden);
}

void leaveStyle(XHTMLReader& reader) {
    BookReader& owner = reader.getOwner();
    // The mode is still the one that enterStyle set, because the reader restores the outer one
    // after this call. Taking the text empties it for the next sheet.
    if (reader.getMode() == Mode::Style) owner.addStyleElement(reader.takeStyleText());
    if (reader.getMode() == Mode::HiddenStyle) owner.addStyleInText(reader.getHiddenText(), false);
}

void leaveDrawnStyle(XHTMLReader& reader) { reader.getOwner().addStyleInText(reader.getHiddenText(), true); }

// Outside the head a script means nothing, and nobody wants to read it.
void enterScript(XHTMLReader& reader, TagKind, const SharedAttributes&) {
    reader.getOwner().noteScript();
    // In the head the reader gathers the script's text; elsewhere its letters are counted as
    // places and not shown.
    reader.setMode(reader.getMode() == Mode::Head ? Mode::Script : Mode::Hidden);
}

void addStyleSheetLink(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    const std::string_view type = valueOf(attributes, "type");
    // Asks for exactly this word, so an "alternate stylesheet" isn't loaded.
    if (!equalsIgnoreCase(valueOf(attributes, "rel"), "stylesheet")) return;
    if (!type.empty() && !containsIgnoreCase(type, "css")) return; // "text/x-oeb1-css" was the first name
    if (!isForPage(reader, attributes)) return;
    if (const std::string* href = attributes->find("href")) reader.getOwner().addLinkedStyleSheet(*href);
}

// "width=600, height=800" tells the size of a page that is laid out as a whole. Converters write "595.28",
// and part the two by anything.
void readViewport(XHTMLReader& reader, TagKind, const SharedAttributes& attributes) {
    if (valueOf(attributes, "name") != "viewport") return;
    BookReader& owner = reader.getOwner();
    PageStyle& page = owner.getPageStyle();
    CSSStyle style;
    // Sizes in em are reckoned from the page's letters.
    style.fontSize = page.getFontSize();
    float width = 0;
    float height = 0;
    constexpr std::string_view separators = ",; \t\r\n\"'";
    const std::string_view content = valueOf(attributes, "content");
    // Goes from one equals sign to the next, with the name as the last word before it and the
    // value as the first word behind it. In "width=600, height=800" the second sign has
    // "width=600, height" before it, of which "height" is taken.
    for (size_t equals = content.find('='); equals != content.npos; equals = content.find('=', equals + 1)) {
        std::string_view name = trimWhiteSpace(content.substr(0, equals));
        // With no separator before the name npos + 1 is 0, and the whole text stays.
        name = name.substr(name.find_last_of(separators) + 1);
        std::string_view value = content.substr(equals + 1);
        // Allows for spaces or quotes between the sign and the value. When nothing else follows,
        // the value is empty.
        value.remove_prefix(std::min(value.find_first_not_of(separators), value.size()));
        value = value.substr(0, value.find_first_of(separators));
        const auto read = [&](int screen) {
            // "595.28" ends in a digit and is read as "595.28px"; a value with a unit stays as it
            // is.
            const bool isPlain = !value.empty() && isAsciiDigit(value.back());
            const CSSLength length = parseCSSLength(std::string(value) + (isPlain ? "px" : ""));
            // The cap keeps the number within what the cast to int below can hold.
            return std::min(style.resolveLength(length, static_cast<float>(screen)), CSSLength::longest);
        };
        if (equalsIgnoreCase(name, "width")) width = read(page.getScreenWidth());
        if (equalsIgnoreCase(name, "height")) height = read(page.getScreenHeight());
    }
    // One side alone doesn't give a page, and fractions are cut: 595.28 becomes 595.
    if (width > 0 && height > 0) owner.setContentSize(static_cast<int>(width), static_cast<int>(height));
}

// Tells short names apart sooner than the standard's.
struct NameHash {
    // Takes the length and both outer letters: "td" gives (2 * 31 + 116) * 31 + 100 = 5618, "th"
    // 5622. Names that agree in all three are told apart by the table's comparison. An empty name
    // has no outer letters and needs its own answer.
    size_t operator()(std::string_view name) const {
        return name.empty() ? 0
                            : (name.size() * 31 + static_cast<unsigned char>(name.front())) * 31 +
                                  static_cast<unsigned char>(name.back());
    }
};

using ActionTable = std::unordered_map<std::string_view, XHTMLTagAction, NameHash>;

// The keys are views, so the names must live as long as the table. Later lines overwrite or change
// what earlier ones put in, so their order counts.
ActionTable makeActions() {
    ActionTable actions;
    // Goes through the kinds by their numbers, both ends included. Moving a kind within TagKind
    // can therefore give a tag an action or take it away.
    auto addPlain = [&actions](TagKind first, TagKind last) {
        for (int kind = static_cast<int>(first); kind <= static_cast<int>(last); ++kind) {
            auto tag = static_cast<TagKind>(kind);
            actions[getTagName(tag)] = {tag, openLabel, nullptr};
        }
    };
    addPlain(TagKind::Body, TagKind::Form);
    addPlain(TagKind::Div, TagKind::Span);
    addPlain(TagKind::Cite, TagKind::Ins);
    addPlain(TagKind::Ruby, TagKind::Label);
    addPlain(TagKind::Section, TagKind::Summary);

    constexpr TagKind none = TagKind::LabelText;
    // Copies the entry as it is now, so it has to stand behind the calls above.
    actions["s"] = actions["strike"] = actions["del"];
    for (std::string_view name :
         {"abbr", "acronym", "bdi", "bdo", "button", "data", "datalist", "mark", "option", "time"})
        actions[name] = {TagKind::Span, openLabel, nullptr};
    actions["select"] = {TagKind::Span, openLabel, closeChoices};
    // Changes the start function alone and keeps the kind that is already there; so do "div", "th"
    // and "td".
    actions["a"].startTag = openLink;
    actions["div"].startTag = openBox;
    actions["q"] = {TagKind::Q, openLabel, closeQuote};
    actions["img"] = actions["image"] = {TagKind::Img, addImage, nullptr};
    actions["audio"] = {TagKind::Audio, openAudio, closeAudio};
    actions["video"] = {TagKind::Video, openVideo, nullptr};
    actions["object"] = actions["embed"] = {TagKind::Img, openObject, nullptr};
    // Parts of formulas (FormulaLine).
    actions["zq-raised"] = {TagKind::Sup, openLabel, nullptr};
    actions["zq-lowered"] = {TagKind::Sub, openLabel, nullptr};
    // A formula in the words of other programs, beside the formula itself.
    actions["annotation"] = actions["annotation-xml"] = {none, hideContent, nullptr};
    // Has no kind of its own, as it opens no label and only changes the one around it.
    actions["source"] = {none, setMediaSource, nullptr};
    actions["table"] = {TagKind::Table, openTable, closeTable};
    actions["th"].startTag = openCell;
    actions["td"].startTag = openCell;
    actions["svg"] = actions["svg:svg"] = {TagKind::Svg, openDrawing, closeDrawing};
    constexpr std::string_view shapes[] = {"svg:rect",     "svg:circle",  "svg:ellipse", "svg:line",
                                           "svg:polyline", "svg:polygon", "svg:path"};
    for (std::string_view name : shapes) {
        std::string_view plainName = name.substr(name.find(':') + 1);
        // Entered with and without the prefix. The last value lets a shape be read among
        // definitions, where findAction passes over the others.
        actions[name] = actions[plainName] = {getTagKind(plainName), openShape, nullptr, true};
    }
    actions["hgroup"] = {TagKind::Div, openLabel, nullptr};
    // Of talking books, whose other tags are those of any page.
    for (std::string_view name : {"doctitle", "docauthor", "hd", "line"})
        actions[name] = {TagKind::Div, openLabel, nullptr};
    actions["svg:image"] = {TagKind::SvgImage, openDrawnPicture, nullptr};
    actions["svg:g"] = actions["svg:use"] = {none, openDrawnGroup, nullptr, true};
    // The names are in lower case because the reader looks tags up so: "clipPath" is found as
    // "svg:clippath".
    for (std::string_view name :
         {"svg:defs", "svg:symbol", "svg:clippath", "svg:marker", "svg:lineargradient", "svg:stop"})
        actions[name] = {none, openDefinitions, nullptr, true};
    actions["svg:radialgradient"] = {none, openRoundGradient, nullptr, true};
    actions["svg:pattern"] = {none, openPattern, nullptr, true};
    actions["svg:switch"] = {none, openSwitch, nullptr};
    actions["svg:foreignobject"] = {none, openForeignObject, nullptr};
    actions["svg:text"] = {none, openDrawnText, nullptr};
    actions["svg:tspan"] = {none, openDrawnTextPart, nullptr};
    // What a drawing says about itself, and shapes that only show where others refer to them.
    for (std::string_view name :
         {"svg:title", "svg:desc", "svg:metadata", "svg:style", "svg:script", "svg:mask"})
        actions[name] = {none, hideContent, nullptr};
    // Has to follow the loop, which sets the whole entry. The sheet is hidden like the others
    // there, but its text is taken at the end.
    actions["svg:style"].endTag = leaveDrawnStyle;
    // Without this a style sheet inside "defs" would be passed over.
    actions["svg:style"].isDefinition = true;
    actions["head"] = {none, enterHead, nullptr};
    actions["style"] = {none, enterStyle, leaveStyle};
    actions["script"] = {none, enterScript, nullptr};
    actions["link"] = {none, addStyleSheetLink, nullptr};
    actions["meta"] = {none, readViewport, nullptr};
    return actions;
}

}

const XHTMLTagAction* findTagAction(std::string_view name) {
    // Made at the first call and not changed afterwards, so the pointers given out stay good and
    // the reader can keep and compare them.
    static const ActionTable actions = makeActions();
    auto found = actions.find(name);
    return found == actions.end() ? nullptr : &found->second;
}

}
