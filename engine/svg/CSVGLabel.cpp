/*
 * Reads the size and viewBox of an SVG drawing, tells what it contains and works out the matrices
 * that bring its coordinates to a place. The constructor looks at the attributes alone.
 * indexDefinitions has to follow once the children are there, since it measures the shapes and
 * gathers the ids by which links are resolved. Walks through a drawing descend where isDrawnGroup
 * says so, and getDrawnTransform treats an svg inside another as a group whose matrix comes from
 * its own viewBox.
 */
#include "engine/svg/CSVGLabel.h"

#include "engine/css/CSSParsing.h"
#include "engine/svg/CSVGShapeLabel.h"
#include "engine/svg/SVGNumbers.h"
#include "engine/svg/SVGViewport.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr float Tolerance = 0.001f;

bool isEmpty(const Rect& rect) {
    return std::abs(rect.width()) <= Tolerance && std::abs(rect.height()) <= Tolerance;
}

// Gathers shapes in document order. A child that is neither shape nor group is passed over with
// all that it contains.
void collectShapes(const BaseLabel& label, std::vector<const CSVGShapeLabel*>& shapes) {
    for (const BaseLabel* child : label.getChildren()) {
        if (isDrawnShape(*child)) shapes.push_back(static_cast<const CSVGShapeLabel*>(child));
        if (isDrawnGroup(*child)) collectShapes(*child, shapes);
    }
}

std::vector<const CSVGShapeLabel*> shapesOf(const BaseLabel& label) {
    std::vector<const CSVGShapeLabel*> shapes;
    collectShapes(label, shapes);
    return shapes;
}

// Says no if the transform of a group at any depth can't be read or flattens it: scale(1,0) has
// the determinant 1 * 0 - 0 * 0 = 0. Groups that end before they start are passed over, and a
// drawing without groups says yes.
bool placesWords(const BaseLabel& label) {
    return std::ranges::all_of(label.getChildren(), [](const BaseLabel* child) {
        if (!isDrawnGroup(*child) || child->getEndIndex() < child->getStartIndex()) return true;
        const std::optional<TransformMatrix> matrix = getDrawnTransform(*child);
        constexpr float smallest = 1e-6f; // an area pressed flat
        return matrix && std::abs(matrix->a * matrix->d - matrix->b * matrix->c) > smallest &&
               placesWords(*child);
    });
}

int integerOf(const std::string* text) { return text ? stringToInt(*text) : 0; }

}

CSVGLabel::CSVGLabel(int startIndex, SharedAttributes attributes)
    : BaseLabel(TagKind::Svg, startIndex, std::move(attributes)) {
    const TagAttributes& tag = *getAttributes();
    width = parseLength(tag.find("width"));
    height = parseLength(tag.find("height"));
    x = integerOf(tag.find("x"));
    y = integerOf(tag.find("y"));
    const std::string* viewed = tag.find("viewBox");
    std::vector<float> numbers = viewed ? readSVGNumbers(*viewed) : std::vector<float>();
    // The attribute gives a corner and a size, the rectangle keeps edges: "10 20 100 50" becomes
    // 10, 20, 110, 70. With any other count the viewBox stays empty, and the size is taken from
    // elsewhere.
    if (numbers.size() == 4)
        viewBox = {numbers[0], numbers[1], numbers[0] + numbers[2], numbers[1] + numbers[3]};
}

// At most one member of the result is set: "100" gives absolute 100, "50%" gives fraction 0.5 and
// "2em" gives ems 2. A missing text leaves all at their defaults.
CSVGLabel::Length CSVGLabel::parseLength(const std::string* text) {
    if (!text) return {};
    const float number = stringToFloat(*text);
    const CSSLength length = parseCSSLength(trimWhiteSpace(*text));
    if (length.value == 0) return {.absolute = number}; // without a unit
    if (length.unit == CSSLength::Percent) return {.fraction = number / 100};
    // Units of the page are treated like percent, as a share of the room that the drawing gets.
    const bool isOfPage = length.unit == CSSLength::PageWidth || length.unit == CSSLength::PageHeight;
    if (isOfPage) return {.fraction = number / 100};
    return length.unit == CSSLength::Em || length.unit == CSSLength::Rem ? Length{.ems = length.value}
                                                                         : Length{.absolute = length.value};
}

float CSVGLabel::findLength(const std::string& text, bool isAcross) const {
    const Length length = parseLength(&text);
    // The reader's letter size isn't known here, so an em counts as 16.
    if (length.fraction == 0) return length.absolute + length.ems * 16;
    // What follows from the shapes isn't known while they are read.
    const Length& own = isAcross ? width : height;
    // Percentages refer to the viewBox, or without one to the drawing's own absolute size: "50%"
    // across a viewBox 200 wide gives 100. If neither is known, the bare number 50 is returned.
    const float whole = isEmpty(viewBox) ? own.absolute : isAcross ? viewBox.width() : viewBox.height();
    return whole > 0 ? length.fraction * whole : stringToFloat(text);
}

// The first length that is set decides. With none, the viewed size is used if it is smaller than
// the room: for a room of 500, 300 stays 300, but 800 becomes 500.
float CSVGLabel::sizeIn(float room, float em, const Length& length, float viewed) {
    if (std::abs(length.fraction) > Tolerance) return length.fraction * room;
    if (std::abs(length.absolute) > Tolerance) return length.absolute;
    if (std::abs(length.ems) > Tolerance) return length.ems * em;
    return viewed > Tolerance && viewed < room ? viewed : room;
}

Rect getDrawnBounds(const BaseLabel& part) {
    if (isDrawnShape(part)) return static_cast<const CSVGShapeLabel&>(part).getBounds();
    Rect bounds;
    // The first bounds replace the empty rectangle instead of being united with it, which would
    // pull the point 0, 0 into every result.
    for (const CSVGShapeLabel* shape : shapesOf(part))
        bounds = isEmpty(bounds) ? shape->getBounds() : united(bounds, shape->getBounds());
    return bounds;
}

Rect CSVGLabel::getShownPart() const {
    if (!isEmpty(viewBox)) return viewBox;
    if (width.absolute > Tolerance && height.absolute > Tolerance)
        return {0, 0, width.absolute, height.absolute};
    // Measured from 0, 0 and not from the first shape: content from 10, 10 to 60, 40 shows a part
    // 60 wide and 40 high. Content wholly at negative places gives an empty part.
    Rect bounds = getContentBounds();
    return {0, 0, std::max(bounds.right, 0.0f), std::max(bounds.bottom, 0.0f)};
}

// A drawing may consist of links to definitions and have no shape of its own, so both are asked.
bool CSVGLabel::hasShapes() const { return !shapesOf(*this).empty() || usesDefinitions(*this); }

bool CSVGLabel::usesDefinitions(const BaseLabel& label) const {
    return std::ranges::any_of(label.getChildren(), [this](const BaseLabel* child) {
        return isDrawnGroup(*child) && (findUsed(*child) || usesDefinitions(*child));
    });
}

bool CSVGLabel::showsPictures() const {
    return std::ranges::any_of(
        shapesOf(*this), [](const CSVGShapeLabel* shape) { return shape->getKind() == TagKind::SvgImage; });
}

// Returns null unless the drawing has a single shape and this is a picture with a source that
// fills the viewBox.
const CSVGImageLabel* CSVGLabel::findOnlyPicture() const {
    const std::vector<const CSVGShapeLabel*> shapes = shapesOf(*this);
    if (shapes.size() != 1 || shapes[0]->getKind() != TagKind::SvgImage) return nullptr;
    const auto* picture = static_cast<const CSVGImageLabel*>(shapes[0]);
    if (picture->getSource().empty()) return nullptr;
    // Without a size, or with one in percent, it fills the drawing.
    const Rect& shown = picture->getBounds();
    if (isEmpty(shown) || isEmpty(viewBox)) return picture;
    // Each edge may be off by 2 percent of the viewBox: 20 where it is 1000 wide.
    auto near = [](float a, float b, float length) { return std::abs(a - b) <= 0.02f * length; };
    bool fills = near(shown.left, viewBox.left, viewBox.width()) &&
                 near(shown.right, viewBox.right, viewBox.width()) &&
                 near(shown.top, viewBox.top, viewBox.height()) &&
                 near(shown.bottom, viewBox.bottom, viewBox.height());
    return fills ? picture : nullptr;
}

// A viewBox from the attributes is kept; the plane fills in where there was none.
void CSVGLabel::showWhole(const Rect& plane) {
    if (isEmpty(viewBox)) viewBox = plane;
}

void CSVGLabel::indexDefinitions(LabelsById& ofPage) {
    // Kept as a pointer, so the map must outlive the drawing's lookups. Ids that other drawings
    // add later can be found through it as well.
    labelsOfPage = &ofPage;
    contentBounds = getDrawnBounds(*this);
    std::vector<const BaseLabel*> left = definitions;
    // The list is used as a stack, so the drawing itself, put in last, is walked before its
    // definitions. As the first label with an id wins, one in the drawing goes before the same id
    // in a definition. Children are taken from the last to the first.
    left.push_back(this);
    while (!left.empty()) {
        const BaseLabel* label = left.back();
        left.pop_back();
        if (!label->getId().empty()) labelsById.try_emplace(label->getId(), label);
        left.insert(left.end(), label->getChildren().begin(), label->getChildren().end());
    }
    // Inserting doesn't overwrite, so an id that is already on the page stays with its earlier
    // label.
    ofPage.insert(labelsById.begin(), labelsById.end());
}

const BaseLabel* CSVGLabel::findById(std::string_view id) const {
    // The drawing's own ids go first, since several drawings on a page may use the same ones.
    for (const LabelsById* labels : {&labelsById, labelsOfPage}) {
        if (!labels) continue;
        if (const auto found = labels->find(id); found != labels->end()) return found->second;
    }
    return nullptr;
}

// Links that don't start with "#" lead out of the page and give null, as do ids that aren't known.
const BaseLabel* CSVGLabel::findUsed(const BaseLabel& use) const {
    const std::string* link = use.getAttributes()->find("xlink:href");
    if (!link) link = use.getAttributes()->find("href");
    return link && link->starts_with('#') ? findById(std::string_view(*link).substr(1)) : nullptr;
}

TransformMatrix CSVGLabel::getPlaneOfUsed(const BaseLabel& use, const BaseLabel& used) const {
    const auto numberOf = [&](std::string_view name) {
        const std::string* text = use.getAttributes()->find(name);
        return text ? stringToFloat(*text) : 0;
    };
    const float left = numberOf("x"), top = numberOf("y");
    const std::optional<Rect> viewed = readViewBox(used);
    const bool hasOwnPlane = used.getKind() == TagKind::Svg;
    // An svg fits its viewBox itself in getPlaneInDrawing, so here it is moved by x and y alone,
    // like a definition without a viewBox.
    if (!viewed || hasOwnPlane) return {1, 0, 0, 1, left, top};
    const float whole[] = {getShownPart().width(), getShownPart().height()};
    // Without a positive size the used part is fitted into the whole shown part of the drawing.
    const float w = numberOf("width") > 0 ? numberOf("width") : whole[0];
    const float h = numberOf("height") > 0 ? numberOf("height") : whole[1];
    return fitViewBox(*viewed, {left, top, left + w, top + h}, used);
}

TransformMatrix CSVGLabel::getPlaneInDrawing() const {
    const std::string *across = getAttributes()->find("x"), *down = getAttributes()->find("y");
    // Read from the attributes again, because the constructor keeps x and y as whole numbers.
    const float left = across ? stringToFloat(*across) : 0, top = down ? stringToFloat(*down) : 0;
    if (isEmpty(viewBox)) return {1, 0, 0, 1, left, top};
    // A size in percent or em isn't absolute and is replaced by that of the viewBox, which leaves
    // the drawing unscaled in that direction.
    const float w = width.absolute > 0 ? width.absolute : viewBox.width();
    const float h = height.absolute > 0 ? height.absolute : viewBox.height();
    return fitViewBox(viewBox, {left, top, left + w, top + h}, *this);
}

TransformMatrix CSVGLabel::getPlaneIn(const Rect& place, float largest) const {
    const Rect shown = getShownPart();
    // Nothing to show gives a matrix of zeros; going on would divide by zero below.
    if (shown.width() <= 0 || shown.height() <= 0) return {0, 0, 0, 0, 0, 0};
    if (!isEmpty(viewBox)) return fitViewBox(viewBox, place, *this);
    // The tighter direction decides, up to the limit: 100 by 100 in a place of 200 by 100 with a
    // limit of 3 gives min(2, 1, 3) = 1. A drawing with a viewBox has returned above, without
    // regard to the limit.
    const float scale = std::min({place.width() / shown.width(), place.height() / shown.height(), largest});
    return {scale, 0, 0, scale, place.left - shown.left * scale, place.top - shown.top * scale};
}

// Without the namespace the name would find this method, which hides the function.
bool CSVGLabel::placesWords() const { return engine::placesWords(*this); }

bool CSVGLabel::isSign() const {
    constexpr float highest = 32;
    const float ownHeight = getHeight(0); // 0 for a part of the page
    return ownHeight > 0 && ownHeight <= highest && hasShapes() && placesWords();
}

bool CSVGLabel::canFillPage(const Rect& page) const {
    constexpr float smallest = 100, largest = 10000;
    const bool isPage = viewBox.left == 0 && viewBox.top == 0 &&
                        std::min(viewBox.width(), viewBox.height()) >= smallest &&
                        std::max(viewBox.width(), viewBox.height()) <= largest;
    if (!isPage || page.height() <= 0) return false;
    // Compares the proportions of page and viewBox, where 1 means equal: a page of 600 by 800 and
    // a viewBox of 1200 by 1600 give 0.75 * 1600 / 1200 = 1. A square viewBox gives 0.75 and is
    // refused. The checks above keep both divisors above zero.
    const float stretch = page.width() / page.height() * viewBox.height() / viewBox.width();
    return std::abs(stretch - 1) <= 0.02f && placesWords();
}

namespace {

std::optional<TransformMatrix> readTransform(std::string_view name, const std::vector<float>& n) {
    if (name == "matrix" && n.size() == 6) return TransformMatrix{n[0], n[1], n[2], n[3], n[4], n[5]};
    if (n.empty()) return {};
    if (name == "translate") return TransformMatrix{1, 0, 0, 1, n[0], n.size() > 1 ? n[1] : 0};
    // With one number the last is also the first, so scale(2) stretches both ways alike, while
    // scale(2,3) takes 3 for the height.
    if (name == "scale") return TransformMatrix{n[0], 0, 0, n.back(), 0, 0};
    const float angle = n[0] * std::numbers::pi_v<float> / 180;
    if (name == "skewX") return TransformMatrix{1, 0, std::tan(angle), 1, 0, 0};
    if (name == "skewY") return TransformMatrix{1, std::tan(angle), 0, 1, 0, 0};
    if (name != "rotate") return {};
    const float cosine = std::cos(angle), sine = std::sin(angle);
    // The last two values of the matrix keep the centre in place: by 90 degrees around 10, 0 they
    // are 10 and -10, and the point 10, 0 comes out at 10, 0 again.
    const Point centre = n.size() == 3 ? Point{n[1], n[2]} : Point{};
    return TransformMatrix{cosine,
                           sine,
                           -sine,
                           cosine,
                           centre.x - cosine * centre.x + sine * centre.y,
                           centre.y - sine * centre.x - cosine * centre.y};
}

}

// An svg counts as a group if nothing but spans stands between it and an outer svg; the outermost
// one doesn't.
bool isDrawnGroup(const BaseLabel& label) {
    if (label.getKind() != TagKind::Svg) return label.getKind() == TagKind::Span;
    const BaseLabel* outer = label.getParent();
    while (outer && outer->getKind() == TagKind::Span)
        outer = outer->getParent();
    return outer && outer->getKind() == TagKind::Svg;
}

// Null means that the text can't be read, which is different from a missing or blank attribute:
// that returns the matrix as it starts out.
std::optional<TransformMatrix> getDrawnTransform(const BaseLabel& label, std::string_view attribute) {
    if (label.getKind() == TagKind::Svg) return static_cast<const CSVGLabel&>(label).getPlaneInDrawing();
    const std::string* declared = label.getAttributes()->find(attribute);
    std::string_view text = declared ? *declared : std::string_view();
    TransformMatrix all;
    while (text.find_first_not_of(" ,\t\r\n") != text.npos) {
        text.remove_prefix(text.find_first_not_of(" ,\t\r\n"));
        const size_t open = text.find('('), close = text.find(')');
        // One unreadable step spoils the whole list, since the steps before it would put the part
        // in a wrong place.
        if (open == text.npos || close == text.npos || close < open) return {};
        const auto next = readTransform(trimWhiteSpace(text.substr(0, open)),
                                        readSVGNumbers(text.substr(open + 1, close - open - 1)));
        if (!next) return {};
        // With "translate(10,0) scale(2)" a point at 5 is first scaled to 10 and then moved to 20.
        TransformMatrix::concat(*next, all, all); // the last one is the innermost
        text.remove_prefix(close + 1);
    }
    return all;
}

}
