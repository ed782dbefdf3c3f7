#include "engine/svg/CSVGLabel.h"

#include "engine/svg/CSVGShapeLabel.h"
#include "engine/svg/SVGNumbers.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float Tolerance = 0.001f;

bool isShape(const BaseLabel& label) {
    return label.getKind() >= TagKind::SvgRect && label.getKind() <= TagKind::SvgImage;
}

bool isEmpty(const Rect& rect) {
    return std::abs(rect.width()) <= Tolerance && std::abs(rect.height()) <= Tolerance;
}

Rect united(const Rect& a, const Rect& b) {
    return {std::min(a.left, b.left), std::min(a.top, b.top), std::max(a.right, b.right),
            std::max(a.bottom, b.bottom)};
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
    if (numbers.size() == 4)
        viewBox = {numbers[0], numbers[1], numbers[0] + numbers[2], numbers[1] + numbers[3]};
}

std::unique_ptr<BaseLabel> CSVGLabel::clone() const { return std::make_unique<CSVGLabel>(*this); }

CSVGLabel::Length CSVGLabel::parseLength(const std::string* text) {
    if (!text) return {};
    float number = stringToFloat(*text);
    bool isPercentage = trimWhiteSpace(*text).ends_with('%');
    return isPercentage ? Length{0, number / 100} : Length{number, 0};
}

float CSVGLabel::sizeIn(float room, const Length& length, float viewed) {
    if (std::abs(length.fraction) > Tolerance) return length.fraction * room;
    if (std::abs(length.absolute) > Tolerance) return length.absolute;
    return viewed > Tolerance && viewed < room ? viewed : room;
}

Rect CSVGLabel::getContentBounds() const {
    Rect bounds;
    for (const BaseLabel* child : getChildren()) {
        if (!isShape(*child)) continue;
        const Rect& shape = static_cast<const CSVGShapeLabel*>(child)->getBounds();
        bounds = isEmpty(bounds) ? shape : united(bounds, shape);
    }
    return bounds;
}

Rect CSVGLabel::getShownPart() const {
    if (!isEmpty(viewBox)) return viewBox;
    Rect bounds = getContentBounds();
    return {0, 0, std::max(bounds.right, 0.0f), std::max(bounds.bottom, 0.0f)};
}

bool CSVGLabel::hasShapes() const {
    return std::ranges::any_of(getChildren(), [](const BaseLabel* child) { return isShape(*child); });
}

const CSVGImageLabel* CSVGLabel::findOnlyPicture() const {
    const CSVGImageLabel* picture = nullptr;
    for (const BaseLabel* child : getChildren()) {
        if (!isShape(*child)) continue;
        if (picture || child->getKind() != TagKind::SvgImage) return nullptr;
        picture = static_cast<const CSVGImageLabel*>(child);
    }
    if (!picture || picture->getSource().empty()) return nullptr;
    // Without a size, or with one in percent, it fills the drawing.
    const Rect& shown = picture->getBounds();
    if (isEmpty(shown) || isEmpty(viewBox)) return picture;
    auto near = [](float a, float b, float length) { return std::abs(a - b) <= 0.02f * length; };
    bool fills = near(shown.left, viewBox.left, viewBox.width()) &&
                 near(shown.right, viewBox.right, viewBox.width()) &&
                 near(shown.top, viewBox.top, viewBox.height()) &&
                 near(shown.bottom, viewBox.bottom, viewBox.height());
    return fills ? picture : nullptr;
}

}
