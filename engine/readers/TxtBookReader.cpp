#include "engine/readers/TxtBookReader.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/text/Blanks.h"
#include "engine/text/Characters.h"
#include "engine/text/Unicode.h"

namespace engine {

TxtBookReader::LineLook TxtBookReader::makeLook(TagKind kind, const std::string& selector) {
    return {kind, TagAttributes::withClass(selector), addStyle(makeStyle(selector))};
}

void TxtBookReader::beginDocument(std::string_view content) {
    wrapped = WrappedText(content);
    heading = makeLook(TagKind::H2, ".sectionHeading");
    paragraph = makeLook(TagKind::P, ".bodyContent");
    const LineLook body = makeLook(TagKind::Body, "body");
    BaseLabel* root = addLabel(std::make_unique<BaseLabel>(body.kind, 0, body.attributes));
    root->setStyle(body.style);
    root->setAlternateStyle(body.style);
    labels.push_back(root);
}

BaseLabel* TxtBookReader::startLabel(const LineLook& look) {
    BaseLabel* label =
        addLabel(std::make_unique<BaseLabel>(look.kind, int(elements.size()), look.attributes));
    label->setStyle(look.style);
    label->setAlternateStyle(look.style);
    getRootLabel()->addChild(label);
    label->addChild(addLabel(
        std::make_unique<BaseLabel>(TagKind::LabelText, label->getStartIndex(), label->getEndIndex())));
    return label;
}

// The list of chapters has judged unsure lines by all of the file, so a chapter may begin with one. Others
// head the text only with the line above: below a volume's title, as the first section, or as the title
// again. What else begins with a number is a list's item.
bool TxtBookReader::heads(const ChapterHeading& line) const {
    if (line.kind == HeadingKind::None) return false;
    if (!(line.isUnsure || line.item) || elements.empty()) return true;
    const bool isInVolume = headingAbove.kind == HeadingKind::Volume;
    if (headingAbove.kind > line.kind) return isInVolume || line.number == 1 || line.item == 1;
    return line.counted && headingAbove.counted == line.counted && headingAbove.number == line.number;
}

// The first item of a list looks like a first section until the second one comes.
void TxtBookReader::takeBackHeading() {
    lastLabel->changeTag(paragraph.kind, paragraph.attributes);
    lastLabel->setStyle(paragraph.style);
    lastLabel->setAlternateStyle(paragraph.style);
    headingAbove = {};
}

void TxtBookReader::addLine(std::u16string_view line, uint32_t offset) {
    const size_t leading = countLeadingBlanks(line);
    std::u16string_view text = line.substr(leading);
    text.remove_suffix(countTrailingBlanks(text));
    if (text.empty()) return;

    const bool goesOn = lastLabel && lastLabel->getKind() == TagKind::P && wrapped.goesOn(lastLength, offset);
    const ChapterHeading found = goesOn ? ChapterHeading() : findHeading(line);
    if (headingAbove.item > 0 && found.item == headingAbove.item + 1) takeBackHeading();
    const bool isHeading = heads(found);
    headingAbove = isHeading ? found : ChapterHeading();
    const size_t first = elements.size();
    const auto needsSpace = [](char32_t c) { return c != '-' && c < 0x2E80; }; // none stand between Chinese
    const bool isParted = goesOn && needsSpace(getCharacter(*elements.back())) && text.front() < 0x2E80;
    if (!goesOn) lastLabel = startLabel(isHeading ? heading : paragraph);
    lastLength = text.size();
    for (size_t position = 0; position < text.size();) {
        const char32_t read = decodeUtf16Char(text, position), character = read == '\t' ? ' ' : read;
        addText(character, lastLabel);
        if (isCJKIdeograph(character) || isCJKTextMark(character)) lastLabel->clearWesternQuotes();
        if (isAsciiLetter(character)) lastLabel->noteLatinLetters();
    }
    elements[first]->setFollowsSpace(isParted);
    lastLabel->setEndIndex(int(elements.size()) - 1);
    lastLabel->getChildren().front()->setEndIndex(lastLabel->getEndIndex());
}

void TxtBookReader::endDocument(const std::string&, std::string_view) {
    getRootLabel()->setEndIndex(int(elements.size()) - 1);
    wrapped = WrappedText();
}

}
