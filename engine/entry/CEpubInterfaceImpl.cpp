/*
 * Works out what a tap hits and describes it in a CClickResult. clickOnPage finds the element,
 * then runs steps that may overwrite one another: first the picture or form control itself, then a
 * medium or marked word around it, and last a link, which sets the type back. A picture's type is
 * found in two rounds, by label class and place in findImageType, then by size and the Click class
 * in classifyImageClick. Taps on controls act on the reader's own elements, so a changed check box
 * stays changed there. findLink also leaves a flag in the object, which the caller reads
 * afterwards.
 */
#include "engine/entry/CEpubInterfaceImpl.h"

#include "engine/css/CSSStyle.h"
#include "engine/entry/DocumentText.h"
#include "engine/forms/CFormElement.h"
#include "engine/model/ALabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/MediaLabel.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Pictures below this size, in both directions, aren't worth a look of their own.
constexpr int smallPicture = 200;

bool isControl(const BaseElement& element) {
    // Relies on the order of the enum. A control type added outside this range would be ignored by
    // taps, and any other type put inside it would be wrongly cast to CFormElement.
    return element.getType() >= ElementType::TextInput && element.getType() <= ElementType::SubmitInput;
}

// In the label's own class, not that of one around it.
bool isOfClass(const BaseLabel& label, std::string_view name) {
    // Matches part of the class text too: "conLink" is also found in "conLinks".
    return label.getClass().find(name) != std::string::npos;
}

}

bool CEpubInterfaceImpl::clickOnPage(Point point, CClickResult& result) {
    // The steps below set just the fields that concern them, and a text input appends to
    // formResults, so leftovers of an earlier tap have to go first.
    result = {};
    const int index = findElement(point, Aim::Element);
    if (index == -1) return false;
    BaseElement& element = *getReader().getElement(index);
    const Rect rect = getElementRect(index);
    // Rounded outwards so that no edge is cut off: 10.4 to 20.2 becomes 10 to 21.
    result.bounds = {std::floor(rect.left), std::floor(rect.top), std::ceil(rect.right),
                     std::ceil(rect.bottom)};
    if (element.getType() == ElementType::Image)
        classifyImageClick(static_cast<const ImageElement&>(element), index, result);
    if (isControl(element)) tapControl(static_cast<CFormElement&>(element), index, result);
    // Has to follow the steps above. For a picture inside an audio label, findSurroundings
    // replaces the picture's type and url with those of the medium.
    if (const BaseLabel* label = element.getTagLabel()) {
        findSurroundings(*label, result);
        findLink(*label, result);
    }
    // The link wins over what stands in it.
    if (result.aType != LinkType::None) result.type = ClickNothing;
    return true;
}

void CEpubInterfaceImpl::tapControl(CFormElement& control, int index, CClickResult& result) const {
    switch (control.getType()) {
    case ElementType::TextInput:
        result.type = ClickTextInput;
        // The tap doesn't alter the input. Its present value and its index go out with the result.
        result.formResults.push_back(
            {.answer = static_cast<CTextInputElement&>(control).getValue(), .elementIndexes = {index}});
        break;
    case ElementType::CheckBoxInput: {
        auto& box = static_cast<CCheckBoxInputElement&>(control);
        // CEpubInterface takes this type as the sign to keep the form values, so a control that
        // changes its state here must report it.
        result.type = ClickChoice;
        box.setChecked(!box.isChecked());
        break;
    }
    case ElementType::RadioInput:
        result.type = ClickChoice;
        static_cast<CRadioInputElement&>(control).choose(getReader().getElements());
        break;
    default:
        // Whatever control has no case of its own is treated as a button. A new type in the range
        // of isControl needs a case above, or the cast below is wrong.
        result.type = control.getType() == ElementType::SubmitInput ? ClickSubmit : ClickButton;
        result.formResults = static_cast<CButtonInputElement&>(control).press(getReader().getElements(),
                                                                              getReader().getDocumentTag());
    }
}

void CEpubInterfaceImpl::classifyImageClick(const ImageElement& image, int index,
                                            CClickResult& result) const {
    result.url = image.getSrc();
    const PictureSize size = image.getSize();
    result.imageWidth = size.width;
    result.imageHeight = size.height;
    result.type = findImageType(image, findLineOf(index)->getPlace(index));

    const BaseLabel* label = image.getTagLabel();
    if (!label) return;
    result.backgroundColor = getClickColor(*label);
    const bool isBodyPicture = label->hasClass(LabelClass::BodyPic);
    const bool isSmall = result.imageWidth < smallPicture && result.imageHeight < smallPicture;
    // A 120 by 90 body picture becomes fixed, one of 120 by 400 keeps its type. Footnotes,
    // animated pictures and the other special types aren't touched by size.
    if (isSmall && (result.type == ClickPicture || result.type == ClickBodyPicture))
        result.type = ClickFixedPicture;
    // Comes after the size rule because the Click class overrules it: a small picture that has the
    // class can be tapped again. It lifts a NoClick from findImageType in the same way.
    if (result.type == ClickFixedPicture && label->hasClass(LabelClass::Click))
        result.type = isBodyPicture ? ClickBodyPicture : ClickPicture;

    // Captions are gathered once the type is final, so a picture that the size rule made fixed
    // gets none.
    if (result.type == ClickBodyPicture) result.text = getCaptions(*label);
    if (result.type != ClickFootnote) return;
    // A footnote picture carries its note in the alternative text. No-break spaces in it become
    // plain ones.
    result.text = utf8ToUtf16(image.getAltText());
    std::ranges::replace(result.text, u'\u00A0', u' ');
}

ClickType CEpubInterfaceImpl::findImageType(const ImageElement& image, const Rect& place) const {
    const BaseLabel* label = image.getTagLabel();
    if (!label) return ClickPicture;
    // The order decides when a label has several of these classes: one with both Footnote and
    // Gallery is a footnote. All of them come before the tests of size and format below.
    constexpr std::pair<LabelClass, ClickType> roles[] = {
        {LabelClass::Footnote, ClickFootnote},
        {LabelClass::FrontCover, ClickFrontCover},
        {LabelClass::FullScreen, ClickFullScreenPicture},
        {LabelClass::AcrossPage, ClickAcrossPagePicture},
        {LabelClass::RareFont, ClickRareCharacter},
        {LabelClass::Gallery, ClickGallery},
        {LabelClass::SignImg, ClickSignature},
        {LabelClass::NoClick, ClickFixedPicture},
    };
    for (const auto& [name, type] : roles)
        if (label->hasClass(name)) return type;
    // What fills a fixed page is the page: taps on it turn to the next one.
    constexpr float most = 0.8f;
    const Rect& page = getReader().getContentBox();
    // Both directions must reach the share. In a box of 1000 by 1500, a picture of 850 by 1250
    // counts as the page, but one of 900 by 1100 doesn't.
    if (getReader().isPrePaginated() && place.width() >= most * page.width() &&
        place.height() >= most * page.height())
        return ClickFullScreenPicture;
    // Asked before BodyPic, so an animated body picture counts as animated and gets no captions.
    if (image.getFormat() == ImageFormat::Gif) return ClickAnimatedPicture;
    if (label->hasClass(LabelClass::BodyPic)) return ClickBodyPicture;
    const bool isFixed =
        label->hasClass(LabelClass::SmallImage) || image.isMagnified(place, getPictureScale());
    return isFixed ? ClickFixedPicture : ClickPicture;
}

// A line for each title and each description that stands beside the picture.
std::u16string CEpubInterfaceImpl::getCaptions(const BaseLabel& label) const {
    // Climbs from the picture's own label to the nearest div of the class. Without one there are
    // no captions.
    const BaseLabel* box = &label;
    while (box && !(box->getKind() == TagKind::Div && isOfClass(*box, "zq-bodyPic")))
        box = box->getParent();
    if (!box) return {};
    std::u16string captions;
    auto append = [&](const BaseLabel& child) {
        const std::u16string text = getTextOf(child);
        if (!text.empty()) captions += text + u"\r\n";
    };
    // Two passes put titles ahead of descriptions, whatever their order in the document.
    for (const BaseLabel* child : box->getChildren())
        if (isOfClass(*child, "tableCaption")) append(*child);
    for (const BaseLabel* child : box->getChildren())
        if (child->getKind() == TagKind::P && isOfClass(*child, "imgDescript")) append(*child);
    // Drops the line break after the last caption: "A\r\nB\r\n" becomes "A\r\nB". With no
    // captions, npos + 1 wraps to 0 and an empty string stays empty.
    captions.erase(captions.find_last_not_of(u"\r\n") + 1);
    return captions;
}

int CEpubInterfaceImpl::getClickColor(const BaseLabel& label) const {
    constexpr int rgb = 0xFFFFFF;
    for (const BaseLabel* box = &label; box; box = box->getParent()) {
        const CSSStyle* style = box->getComputedStyle();
        // Boxes without a background colour are passed over, so the nearest one that has it
        // decides.
        if (!style || !(style->backgroundFlags & CSSStyle::HasColor)) continue;
        const bool isFixed = box->hasClass(LabelClass::FixedColor);
        const PageColours colours = getReader().getColours();
        // The mask cuts off the bits above the colour: 0xFFEEDDCC becomes 0xEEDDCC. A colour found
        // here is thus never negative, and the -1 at the end can stand for none.
        return style->getBackgroundColor(colours.background, colours.isInverted && !isFixed, isFixed,
                                         !box->getParent(), -1) &
               rgb;
    }
    return -1;
}

// The nearest medium or explained word that the element belongs to.
void CEpubInterfaceImpl::findSurroundings(const BaseLabel& label, CClickResult& result) const {
    // Stops before the root, which has no parent and isn't examined. The innermost match ends the
    // walk.
    for (const BaseLabel* box = &label; box->getParent(); box = box->getParent()) {
        if (box->getKind() == TagKind::Audio || box->getKind() == TagKind::Video) {
            const auto& medium = static_cast<const MediaLabel&>(*box);
            result.type = box->getKind() == TagKind::Audio ? ClickAudio : ClickVideo;
            result.url = medium.getSrc();
            result.audioControls = medium.hasControls();
            result.audioAutoPlay = medium.isAutoplay();
            result.audioLoop = medium.isLoop();
            result.isHttpUrl = medium.isRemote();
            return;
        }
        if (isOfClass(*box, "conLink")) {
            result.type = ClickConLink;
            result.text = getTextOf(*box);
            // The word goes out twice, as UTF-16 in text and as UTF-8 in url.
            result.url = utf16ToUtf8(result.text);
            return;
        }
    }
}

void CEpubInterfaceImpl::findLink(const BaseLabel& label, CClickResult& result) {
    for (const BaseLabel* box = &label; box->getParent(); box = box->getParent()) {
        if (box->getKind() != TagKind::A) continue;
        const auto& link = static_cast<const ALabel&>(*box);
        // An A label that leads nowhere doesn't end the search, as one further out may be a real
        // link.
        if (link.getLinkType() == LinkType::None) continue;
        result.aType = link.getLinkType();
        result.href = link.getHrefPath();
        result.tagId = link.getHrefAnchor();
        hitsNoteNumber = isNoteNumber(link);
        return;
    }
}

// "12", "[a]", "*", a small picture. Such a link at a paragraph's start leads to a chapter.
bool CEpubInterfaceImpl::isNoteNumber(const BaseLabel& link) const {
    const std::string* type = link.getAttributes()->find("epub:type");
    // The attribute can hold several words, hence the search within it. This mark settles the
    // matter without a look at place or length.
    if (type && type->find("noteref") != type->npos) return true;
    constexpr size_t longest = 8;
    const BaseElement* before = getReader().getElement(link.getStartIndex() - 1);
    const BaseElement* first = getReader().getElement(link.getStartIndex());
    // An unmarked link must follow another element of the same block and be short. "[12]" after a
    // word has 4 units and passes, "Chapter 12" has 10 and fails.
    return before && first && before->getBlock() == first->getBlock() && getTextOf(link).size() <= longest;
}

std::u16string CEpubInterfaceImpl::getTextOf(const BaseLabel& label) const {
    // The end index is inclusive: 7 to 7 is one element, while an end of 6 with a start of 7 marks
    // a label without content.
    const bool isEmpty = label.getEndIndex() < label.getStartIndex();
    return isEmpty ? std::u16string() : getText(getReader(), label.getStartIndex(), label.getEndIndex());
}

}
