/*
 * Works out how each label looks and hands it two styles, a normal and an alternate one, which
 * differ in the rules matched and in the parent's style they inherit from. computeLabelStyles puts
 * the label on the stack openLabels, collects in a StyleSource what its style depends on, and lets
 * findStyle build the style or reuse that of an equal source. Labels should come in document
 * order, parents first, since a child reads its parent's styles from the stack. Once a parent's
 * children are complete, findChildrenToRestyle tells which ones need another turn. The styles
 * belong to this class; labels hold plain pointers to them.
 */
#include "engine/rules/LabelStyler.h"

#include "engine/css/CSSParsing.h"
#include "engine/css/CSSSideIds.h"
#include "engine/css/PageStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/rules/PresentationAttributes.h"

#include <algorithm>
#include <set>

namespace engine {

// An entry of the stack from the outermost label down to the current one. Children inherit from
// normal and alternate here, so whoever gives an open label other styles has to change the entry
// as well as the label.
struct LabelStyler::OpenLabel {
    const BaseLabel* label;
    RuleMatcher::Element* element;
    CSSStyle* normal;
    CSSStyle* alternate;
    bool isDrawn; // part of a drawing
};

// All that a style follows from.
struct LabelStyler::StyleSource {
    CSSDeclarationMapPtr hinted; // null without an attribute for its looks; any rule counts more
    CSSDeclarationMapPtr matched;
    CSSDeclarationMapPtr inlined; // null without a style attribute
    const CSSStyle* parent;
    bool keepPixelUnits;
    bool fixedFontSize = false;
    bool isDrawing = false;
    bool onlyPaints = false;
    bool floatsAside = false;
    bool staysInFlow = false;
    bool losesBackdrop = false;
    bool isPage = false;
    bool isInText = false;
    bool isOfWords = false; // such as a span, but no picture or ruby
    bool isMark = false;    // a page's or a verse's number, among words
    bool isPicture = false;
    bool isRule = false; // across the page
    float leastSize = 0; // in parts of the page's

    // Declarations and parents compare by address, not by content. Labels share a style only
    // because parseInline and the matcher can hand out the same map again. Whatever else a label
    // brings to bear on findStyle needs a member here, or it would get a style made for another
    // label.
    auto operator<=>(const StyleSource&) const = default;
};

namespace {

// A rule that is an ornament, behind which a line has no place, or that is to be blank.
bool isWithoutLine(const CSSDeclarationMapPtr& matched, const CSSDeclarationMapPtr& inlined) {
    // The style attribute is laid over the sheet's rules before anything is asked. A declared
    // background colour settles it, as the rule then has something to show; otherwise a picture,
    // or "none" declared for the border on every side listed, makes it one without a line. A side
    // with no declaration isn't enough.
    CSSDeclarationMap declared = *matched;
    if (inlined) declared.override(*inlined);
    if (declared.contains(CSSPropertyId::BackgroundColor)) return false;
    const auto* picture = declared.get<std::string>(CSSPropertyId::BackgroundImage);
    return (picture && !picture->empty()) || std::ranges::all_of(borderStyleIds, [&](CSSPropertyId side) {
               const auto* style = declared.get<int32_t>(side);
               return style && *style == BorderStyle::None;
           });
}

// Such as the title on a picture. How high its box will be here nobody knows.
bool isInRelativeBox(const BaseLabel& label) {
    // The nearest positioned ancestor decides, and those that are static or say nothing are passed
    // over. Inside an absolute box that lies in a relative one the answer is therefore no. The
    // body doesn't count as such a box even when it is relative.
    for (const BaseLabel* outer = label.getParent(); outer; outer = outer->getParent()) {
        const CSSStyle* style = outer->getComputedStyle();
        const int position = style ? style->position : CSSPosition::Unset;
        if (position != CSSPosition::Unset && position != CSSPosition::Static)
            return position == CSSPosition::Relative && outer->getKind() != TagKind::Body;
    }
    return false;
}

// On which light words can be read.
bool hasBackdrop(const BaseLabel& label) {
    const BaseLabel* outer = label.getParent();
    while (outer && !(outer->getComputedStyle() && outer->getComputedStyle()->hasVisibleBackground()))
        outer = outer->getParent();
    const CSSStyle* style = outer ? outer->getComputedStyle() : nullptr;
    // The flags have to be the colour alone: a light colour with a picture over it still counts as
    // a backdrop. Only the nearest visible background is looked at.
    const bool isPaper =
        style && style->backgroundFlags == CSSStyle::HasColor && isLightColor(style->backgroundColor);
    return style && !isPaper;
}

// Word processors make the mark of a note small several times over. It is there to be read and tapped.
// Answers a part of the page's type size; 0 where the mark is large enough, or is none.
float findLeastSize(const BaseLabel& label) {
    constexpr float least = 0.65f; // of the text around it
    const CSSStyle* style = label.getComputedStyle();
    const bool isRaised = style && (style->verticalAlign == VerticalAlign::Super ||
                                    style->verticalAlign == VerticalAlign::ByLength);
    if (!isRaised) return 0;
    bool isLink = false;
    const BaseLabel* block = &label;
    // Goes from the label itself up to the nearest block, so a link counts if it is the label or
    // lies around it within the block. A link inside the label isn't seen.
    for (; block && !isBlockTag(block->getKind()); block = block->getParent())
        isLink |= block->getKind() == TagKind::A && block->getAttributes()->find("href");
    const CSSStyle* text = block ? block->getComputedStyle() : nullptr;
    const bool isTooSmall = isLink && text && style->fontSize < least * text->fontSize;
    // In text of size 20 a mark of 8 is below 0.65 * 20 = 13. With a base size of 16 the answer is
    // 13 / 16 = 0.8125.
    return isTooSmall ? least * text->fontSize / static_cast<float>(std::max(text->baseFontSize, 1)) : 0;
}

using Id = CSSPropertyId;
constexpr std::initializer_list<Id> paints = {
    Id::Fill,        Id::FillLink,    Id::FillOpacity, Id::FillRule,   Id::Stroke,
    Id::StrokeLink,  Id::StrokeCap,   Id::StrokeJoin,  Id::MiterLimit, Id::StrokeOpacity,
    Id::StrokeWidth, Id::Dashes,      Id::DashOffset,  Id::ClipLink,   Id::ClipRule,
    Id::Opacity,     Id::Display,     Id::Visibility,  Id::TextAnchor, Id::FontWeight,
    Id::FontStyle,   Id::MarkerStart, Id::MarkerMid,   Id::MarkerEnd,  Id::Color};

// Lengths and relative sizes are multiples of the size around them, the other kinds of 16 pixels:
// a relative 1.5 within 20 gives 30. Without a usable size the outer one passes on unchanged.
float findDrawnFontSize(const CSSDeclarationMap& declarations, const CSSStyle* parent) {
    constexpr float pixelsPerEm = 16;
    const float outer = parent ? parent->drawnFontSize : pixelsPerEm;
    const auto* size = declarations.get<CSSFontSize>(CSSPropertyId::FontSize);
    if (!size || size->value <= 0) return outer;
    const bool isOfParent = size->kind == CSSFontSize::Length || size->kind == CSSFontSize::Relative;
    return size->value * (isOfParent ? outer : pixelsPerEm);
}

}

LabelStyler::LabelStyler() = default;
LabelStyler::~LabelStyler() = default;

void LabelStyler::setStyleSheet(CSSStyleSheetPtr newSheet) {
    sheet = std::move(newSheet);
    // Matchers are kept by sheet, so going back to an earlier sheet finds its elements again. The
    // open labels point to elements of the matcher used before and must go; open rebuilds them
    // from the parents when the next label comes.
    std::unique_ptr<RuleMatcher>& known = matchers[sheet];
    if (!known) known = std::make_unique<RuleMatcher>(sheet);
    matcher = known.get();
    root = &matcher->findElement(BaseLabel(TagKind::Span, 0, rootAttributes), nullptr);
    openLabels.clear();
}

// Labels are styled in the order of the document, so the parent is mostly the last one or close above it.
LabelStyler::OpenLabel& LabelStyler::open(const BaseLabel& label) {
    while (!openLabels.empty() && openLabels.back().label != label.getParent())
        openLabels.pop_back();
    // Nothing on the stack is the parent, as after a change of sheet. The ancestors are pushed
    // from the outermost down, because each element is looked up under that of its parent. They
    // bring the styles they already have. For a label without a parent there is nothing to push.
    if (openLabels.empty()) {
        std::vector<const BaseLabel*> above;
        for (const BaseLabel* ancestor = label.getParent(); ancestor; ancestor = ancestor->getParent())
            above.push_back(ancestor);
        for (auto ancestor = above.rbegin(); ancestor != above.rend(); ++ancestor)
            push(**ancestor);
    }
    return push(label);
}

LabelStyler::OpenLabel& LabelStyler::push(const BaseLabel& label) {
    RuleMatcher::Element* parent = openLabels.empty() ? root : openLabels.back().element;
    CSSStyle* style = label.getComputedStyle();
    const bool isDrawn =
        label.getKind() == TagKind::Svg || (!openLabels.empty() && openLabels.back().isDrawn);
    // Both styles start as the one the label has now, which may be none yet; computeLabelStyles
    // puts the real pair in their place.
    return openLabels.emplace_back(
        OpenLabel{&label, &matcher->findElement(label, parent), style, style, isDrawn});
}

// An open label that is styled already.
LabelStyler::OpenLabel& LabelStyler::goBackTo(const BaseLabel& label) {
    while (!openLabels.empty() && openLabels.back().label != &label)
        openLabels.pop_back();
    return openLabels.empty() ? open(label) : openLabels.back();
}

// To be called when the parent has all its children. It walks them from the end, so the first one
// met that isn't text is the last child, and the first of each tag is the last of that tag. Of h1,
// p, p the second p gets both marks, the h1 one, and the first p is skipped.
std::vector<BaseLabel*> LabelStyler::findChildrenToRestyle(const BaseLabel& parent) {
    std::vector<BaseLabel*> changed;
    if (!matcher->asksForLastChild()) return changed;
    RuleMatcher::Element* around = nullptr;
    std::set<std::string_view> tags;
    const auto& children = parent.getChildren();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        const bool isLast = tags.empty();
        if ((*child)->getKind() == TagKind::LabelText || !tags.insert((*child)->getTagName()).second)
            continue;
        if (!around) around = goBackTo(parent).element;
        // Has to be looked up before the marks are set. If the element is the same one afterwards,
        // no rule tells the difference and the child keeps its styles.
        const RuleMatcher::Element* before = &matcher->findElement(**child, around);
        if (isLast) (*child)->markLastChild();
        (*child)->markLastOfItsTag();
        if (&matcher->findElement(**child, around) != before) changed.push_back(*child);
    }
    return changed;
}

// Renews the paints of a label that is styled already and leaves its layout as it was. The work is
// done on a copy, as the present style may be shared with other labels; both of the label's styles
// become that copy.
void LabelStyler::repaint(BaseLabel& label) {
    OpenLabel& opened = goBackTo(label);
    CSSDeclarationMap declarations = *matcher->getDeclarations(*opened.element, false);
    if (!label.getStyleAttribute().empty()) declarations.override(*parseInline(label.getStyleAttribute()));
    CSSStyle style = *opened.normal;
    // The font size isn't among the paints, so it has to be read before keepOnly drops it.
    style.drawnFontSize = findDrawnFontSize(declarations, &style);
    declarations.keepOnly(paints);
    style.applyDeclarations(declarations, sheet.get());
    opened.normal = opened.alternate = addStyle(std::move(style));
    label.setStyle(opened.normal);
    label.setAlternateStyle(opened.alternate);
}

bool LabelStyler::asksForFirstLetter() const { return matcher->asksForFirstLetter(); }

const SharedAttributes& LabelStyler::firstLetterAttributes() {
    static const SharedAttributes attributes = TagAttributes::withClass(std::string(firstLetterClass));
    return attributes;
}

// Tries two spans under the same parent, one with the class of a first letter and one with no
// attributes. Rules that hold for any span reach both, so only different declarations show that
// the sheet has something to say about first letters.
bool LabelStyler::hasFirstLetterRules(const BaseLabel& parent) {
    RuleMatcher::Element* around = goBackTo(parent).element;
    const BaseLabel letter(TagKind::Span, 0, firstLetterAttributes()), other(TagKind::Span, 0, nullptr);
    return matcher->getDeclarations(matcher->findElement(letter, around), false) !=
           matcher->getDeclarations(matcher->findElement(other, around), false);
}

void LabelStyler::computeLabelStyles(BaseLabel& label, PageStyle& pageStyle, bool keepPixelUnits,
                                     bool privateCopy) {
    if (!matcher) setStyleSheet(nullptr);
    OpenLabel& opened = open(label);
    // The entry just below on the stack is the parent. Both pointers hold only as long as nothing
    // is pushed, so no other label may be opened before this method ends.
    const OpenLabel* parent = openLabels.size() > 1 ? &opened - 1 : nullptr;
    const CSSStyle* root = parent ? nullptr : findRootStyle(pageStyle, keepPixelUnits);
    const bool hasInlineStyle = !label.getStyleAttribute().empty();
    const bool isPrivate = privateCopy || label.getClass().find("zq-dropCaps") != std::string::npos;

    StyleSource normal{findHints(label, opened.isDrawn), matcher->getDeclarations(*opened.element, false),
                       hasInlineStyle ? parseInline(label.getStyleAttribute()) : nullptr,
                       parent ? parent->normal : root, keepPixelUnits};
    normal.isPage = !parent;
    // Appended last, the colour wins over what the attribute says. The longer text is a key of its
    // own for parseInline, so the declarations of the plain attribute stay as they are.
    if (label.getKind() == TagKind::Hr && isWithoutLine(normal.matched, normal.inlined))
        normal.inlined = parseInline(label.getStyleAttribute() + ";background-color:transparent");
    // Among other text the words of a drawing look as that does.
    const bool isDrawnInText = opened.isDrawn && !keepPixelUnits;
    normal.isDrawing = isDrawnInText && label.getKind() == TagKind::Svg;
    normal.onlyPaints = isDrawnInText && label.getKind() == TagKind::Span;
    normal.isInText = !opened.isDrawn && !isBlockTag(label.getKind());
    normal.isOfWords = !opened.isDrawn && isTextTag(label.getKind());
    normal.isRule = label.getKind() == TagKind::Hr;
    normal.isPicture = label.getKind() == TagKind::Img || label.getKind() == TagKind::Video;
    // Copied when the flags above are set, so the two sources differ only in what follows.
    StyleSource alternate = normal;
    alternate.matched = matcher->getDeclarations(*opened.element, true);
    alternate.parent = parent ? parent->alternate : root;

    const auto setStyles = [&](CSSStyle* normalStyle, CSSStyle* alternateStyle) {
        opened.normal = normalStyle;
        opened.alternate = alternateStyle;
        label.setStyle(normalStyle);
        label.setAlternateStyle(alternateStyle);
    };
    const auto findStyles = [&] { setStyles(findStyle(normal, pageStyle), findStyle(alternate, pageStyle)); };
    // Some of what a style follows from shows only in the style that the label would have without it.
    const auto findStylesWith = [&](auto StyleSource::*property, auto value) {
        normal.*property = alternate.*property = value;
        findStyles();
    };
    findStyles();
    if (label.hasClass(LabelClass::FixedFontsize)) findStylesWith(&StyleSource::fixedFontSize, true);
    // A page's number that is a block, or a note in the margin, stays at the height where it was written.
    const bool isPlainBlock = label.getKind() == TagKind::P || label.getKind() == TagKind::Div;
    const auto isMovedAside = [&] {
        return opened.normal->isMovedAside() || opened.alternate->isMovedAside();
    };
    if (isPlainBlock && isMovedAside()) findStylesWith(&StyleSource::floatsAside, true);
    if (opened.normal->hasHeightOnPage() && !opened.isDrawn && isInRelativeBox(label)) {
        // Set by hand before the next line, which computes the styles with both properties at
        // once.
        normal.losesBackdrop = alternate.losesBackdrop = !hasBackdrop(label);
        findStylesWith(&StyleSource::staysInFlow, true);
        if (normal.losesBackdrop && label.getKind() == TagKind::Img) leavePicture(label);
    }
    const bool isInText = normal.isInText && label.getKind() != TagKind::Img;
    if (isInText && isMovedAside()) findStylesWith(&StyleSource::isMark, true);
    // Reads the label's computed style, so it can't come before the first findStyles.
    const float leastSize = isInText && !keepPixelUnits ? findLeastSize(label) : 0;
    if (leastSize > 0) findStylesWith(&StyleSource::leastSize, leastSize);
    // Comes after the last search for styles, which would put shared ones back in place of the
    // copies. If both styles were the same object, they also share one copy.
    if (isPrivate) {
        const auto copy = [&](const CSSStyle& style) {
            return addStyle(hasInlineStyle ? style : style.privateCopy());
        };
        CSSStyle* own = copy(*opened.normal);
        setStyles(own, opened.alternate == opened.normal ? own : copy(*opened.alternate));
    }
    const auto isApart = [&](const CSSStyle& style) {
        // A first letter stays in its text, whatever holds it.
        return style.isOutOfFlow() && !label.isMarkInText(style) &&
               label.getAttributes() != firstLetterAttributes();
    };
    // A number that the sheet writes before an item stands only at the start of a line.
    const bool hasNumber = label.getKind() == TagKind::Li && !opened.normal->hasBoxBefore &&
                           opened.normal->writtenMarker > ListStyleType::None;
    if (!opened.isDrawn && opened.normal->display == CSSDisplay::Inline && !opened.normal->isOutOfFlow() &&
        !hasNumber)
        label.joinLine();
    const bool isBlock = !opened.isDrawn && label.isShownAsBlock();
    // Either style is enough: a label that leaves the flow in just one of the two is marked as
    // well.
    label.markBlockUpwards(isBlock || isApart(*opened.normal) || isApart(*opened.alternate));
}

// The picture that was to lie behind the words of its box now stands among them.
void LabelStyler::leavePicture(const BaseLabel& picture) {
    const auto leave = [&](CSSStyle* style) {
        if (style->hasLeftBackdrop() || style->hasVisibleBackground()) return style;
        // Shared styles also serve labels elsewhere, so the change goes to a copy. Children styled
        // later inherit from the stack entry, and findStyle passes the lost backdrop on to them.
        CSSStyle* own = addStyle(*style);
        own->leaveBackdrop();
        return own;
    };
    // The last entry is the picture, so the one before it belongs to its parent, and the two then
    // move up together. The walk ends with the relative box, which is changed too.
    auto open = openLabels.rbegin() + 1;
    for (BaseLabel* around = picture.getParent(); around; around = around->getParent(), ++open) {
        const bool isBox = open->normal->position == CSSPosition::Relative;
        open->normal = leave(open->normal);
        open->alternate = leave(open->alternate);
        around->setStyle(open->normal);
        around->setAlternateStyle(open->alternate);
        if (isBox) return;
    }
}

// Remembers the result by its text, so equal attributes give the same map, which StyleSource needs
// to see them as equal. The parser expects a whole rule, hence the braces and the dot.
const CSSDeclarationMapPtr& LabelStyler::parseInline(const std::string& styleAttribute) {
    CSSDeclarationMapPtr& parsed = inlineStyles[styleAttribute];
    if (!parsed)
        parsed = std::make_shared<const CSSDeclarationMap>(
            CSSStyleSheet::parseInlineStyle(".{" + styleAttribute + "}", basePath));
    return parsed;
}

// Attributes for looks are first written as declarations in text and then go through parseInline,
// which makes equal hints share one map. A link outside a drawing gets the sheet's rule for links
// in their place.
CSSDeclarationMapPtr LabelStyler::findHints(const BaseLabel& label, bool isDrawn) {
    if (label.getKind() == TagKind::A && !isDrawn) return findLinkRule(label);
    const std::string hints = isDrawn ? declareDrawnPresentation(label) : declarePresentation(label);
    return hints.empty() ? nullptr : parseInline(hints);
}

// An "a" may also just name a place.
CSSDeclarationMapPtr LabelStyler::findLinkRule(const BaseLabel& label) const {
    if (!sheet || !label.getAttributes()->find("href")) return nullptr;
    // Used as a hint, this rule only fills in what the rules matched for the link leave open.
    const auto rule = sheet->getRules().find("-zq-link");
    return rule == sheet->getRules().end() ? nullptr : rule->second.declarations;
}

// What a sheet declares for "html" passes on to the labels.
const CSSStyle* LabelStyler::findRootStyle(PageStyle& pageStyle, bool keepPixelUnits) {
    // Reset first, because findStyle uses both values and html must not be measured by its own
    // earlier result. Without declarations for html they stay at these defaults and the outermost
    // label has no parent style.
    rootScale = 1;
    rootLine = usualLine;
    const CSSDeclarationMapPtr& declared = matcher->getDeclarations(*root, false);
    if (declared->empty()) return nullptr;
    const CSSStyle* style = findStyle({nullptr, declared, nullptr, nullptr, keepPixelUnits}, pageStyle);
    const float pixelsPerEm = style->fontSizeSpec.unit == CSSLength::Px ? 16 : 1;
    // A size of 20 pixels gives 20 / 16 = 1.25; in another unit the value is taken as it is.
    rootScale = style->fontSizeSpec.value / pixelsPerEm;
    if (style->isDeclared(Id::LineHeight)) {
        const bool isInPixels = style->lineHeight.unit == CSSLength::Px;
        // A height in pixels is divided by the type size, so 30 at size 20 becomes 1.5 lines.
        rootLine = style->lineHeight.resolve(1, 1) / (isInPixels ? style->fontSize : 1);
    }
    return style;
}

// The book's lines run down the page there, but ours don't.
bool LabelStyler::isTurned(const StyleSource& source) {
    if (source.keepPixelUnits || source.isDrawing || source.onlyPaints || source.isRule) return false;
    if (source.parent && source.parent->writingMode == WritingMode::Vertical) return true;
    // Only the outermost label is asked for a declaration of its own; those below learn it from
    // their parent's style. A label further in that alone declares vertical lines isn't turned.
    const auto* ofPage = source.isPage ? source.matched->get<int32_t>(Id::WritingMode) : nullptr;
    return ofPage && *ofPage == WritingMode::Vertical;
}

CSSStyle* LabelStyler::findStyle(const StyleSource& source, PageStyle& pageStyle) {
    // The lookup makes an empty slot for a new source, which is filled at the end. A style found
    // here has been through all the steps below and is handed out as it is.
    CSSStyle*& shared = sharedStyles[source];
    if (shared) return shared;

    CSSStyle style;
    style.setKeepPixelUnits(source.keepPixelUnits);
    constexpr float pixelsPerEm = 16;
    style.setFixedPage({fixedPage.width, fixedPage.height, pixelsPerEm * rootScale, rootLine});
    const bool turns = isTurned(source);
    if (source.inlined || source.hinted || source.onlyPaints || turns) {
        // Worked on as a copy, since the matched map is shared with other labels.
        CSSDeclarationMap declarations = *source.matched;
        CSSDeclarationMap hints = source.hinted ? *source.hinted : CSSDeclarationMap();
        if (source.isDrawing) {
            style.drawnFontSize = findDrawnFontSize(hints, nullptr);
            hints.keepOnly(paints);
        }
        // Hints only fill gaps and the style attribute overrides, so the order of weight is hints,
        // rules, attribute. Cutting down to the paints and turning come after that, to reach
        // declarations from all three.
        declarations.addMissing(hints);
        if (source.inlined) declarations.override(*source.inlined);
        if (source.onlyPaints) {
            style.drawnFontSize = findDrawnFontSize(declarations, source.parent);
            declarations.keepOnly(paints);
        }
        if (turns) declarations.turnToHorizontalLines(source.isPicture);
        style.applyDeclarations(declarations, sheet.get());
    } else {
        style.applyDeclarations(*source.matched, sheet.get());
    }
    // Has to come before computeFontSize: a size of 2 root units at a rootScale of 1.25 is worked
    // out as 2.5.
    if (style.fontSizeSpec.kind == CSSFontSize::OfRoot) style.fontSizeSpec.value *= rootScale;
    style.computeFontSize(pageStyle, source.parent);
    // Asked before inheriting, so that becomeMark learns of a weight from the label's own
    // declarations.
    const bool hasOwnWeight = style.isDeclared(Id::FontWeight);
    style.inheritFrom(source.parent);
    // For the outermost label the parent is the style of html, whose background it takes over if
    // it shows none itself.
    if (source.isPage && source.parent && !style.hasVisibleBackground())
        style.takeBackgroundOf(*source.parent);
    if (source.losesBackdrop || (source.parent && source.parent->hasLeftBackdrop())) style.leaveBackdrop();
    if (source.isInText && source.parent && !source.keepPixelUnits) style.takeLinesOf(*source.parent);
    if (source.isOfWords && source.parent) style.takeBaselineOf(*source.parent);
    const bool isPositioned = style.position == CSSPosition::Absolute || style.position == CSSPosition::Fixed;
    // On pages that flow nothing uncovers it, so it takes no room among the words.
    const bool isColourless = source.isInText && style.hasTransparentText() && style.backgroundFlags == 0;
    // A positioned label that is hidden, or has transparent words and no background, would
    // otherwise leave a gap in the text. Pages that keep their pixel units hold on to it.
    const bool isUnseen =
        (isPositioned && (style.visibility == CSSVisibility::Hidden || isColourless)) || style.isOutOfSight();
    if (isUnseen && !source.keepPixelUnits) style.display = CSSDisplay::None;
    const bool isPlain = style.display == CSSDisplay::Unset || style.display == CSSDisplay::Inline;
    const bool isInFlexBox = source.isInText && source.parent && source.parent->display == CSSDisplay::Flex;
    if (isInFlexBox && isPlain && (style.hasVisibleBackground() || style.hasBorder()))
        style.joinRow(*source.parent);
    const bool isBox = style.display == CSSDisplay::InlineBlock || style.display == CSSDisplay::Table;
    // The indent to be dropped here is the inherited one, so this has to follow inheritFrom; a
    // declared one stays.
    if (isBox && !source.isInText && !style.isDeclared(Id::TextIndent)) style.textIndent = {};
    if (source.staysInFlow) style.returnToFlow(source.isInText);
    // The source's flag is set when either of a label's two styles is moved aside, so each is
    // asked again here. The same goes for floatsAside below.
    if (source.isMark && style.isMovedAside()) style.becomeMark(hasOwnWeight);
    if (source.leastSize > 0) style.resizeTo(source.leastSize);
    if (source.fixedFontSize) style.setFixedFontSize(true, &pageStyle);
    if (source.floatsAside && style.isMovedAside())
        style.floatAside(static_cast<float>(pageStyle.getContentWidth()));
    // isPositioned still tells what was declared, even if a step above has since changed the
    // position.
    if (!isPositioned && !source.keepPixelUnits) style.stayInPlace();
    shared = addStyle(std::move(style));
    return shared;
}

// Each style has its own allocation, so the pointers held by labels, sources and the stack stay
// valid while the list grows.
CSSStyle* LabelStyler::addStyle(CSSStyle style) {
    return styles.emplace_back(std::make_unique<CSSStyle>(std::move(style))).get();
}

bool LabelStyler::hasBoxesOnPage() const {
    return std::ranges::any_of(styles, [](const auto& style) { return style->hasHeightOnPage(); });
}

void LabelStyler::returnBoxesToFlow() {
    // Changes the styles where they are, so all labels that share them follow without being styled
    // again. Those with display "none" stay unseen.
    for (const auto& style : styles) {
        if (!style->hasHeightOnPage()) continue;
        style->returnToFlow(false);
        if (style->display != CSSDisplay::None) style->display = CSSDisplay::Block;
    }
}

void LabelStyler::restyle(PageStyle& pageStyle) {
    // Only type sizes are computed anew, in place. Styles stand in the order in which they were
    // made, so a parent's comes before those that were derived from it.
    for (const auto& style : styles)
        style->computeFontSize(pageStyle);
}

}
