/*
 * Parses the short notation of layout constraints into LayoutRule values. One regular expression
 * cuts the text into relation, item, multiplier, constant, priority and outlet; readItem then
 * decides whether the item is an attribute of the element itself or another element. Text that
 * does not fit gives no rule, and readEdges builds its four rules through the same parser.
 */
#include "platform/ui/layoutfiles/LayoutRule.h"

#include <QHash>
#include <QRegularExpression>

namespace {
NSLayoutConstraint::Attribute attributeNamed(const QString& name) {
    static const QHash<QString, NSLayoutConstraint::Attribute> attributes{
        {"left", NSLayoutConstraint::Left},       {"right", NSLayoutConstraint::Right},
        {"top", NSLayoutConstraint::Top},         {"bottom", NSLayoutConstraint::Bottom},
        {"leading", NSLayoutConstraint::Leading}, {"trailing", NSLayoutConstraint::Trailing},
        {"width", NSLayoutConstraint::Width},     {"height", NSLayoutConstraint::Height},
        {"centerX", NSLayoutConstraint::CenterX}, {"centerY", NSLayoutConstraint::CenterY}};
    return attributes.value(name, NSLayoutConstraint::NotAnAttribute);
}

bool isSize(NSLayoutConstraint::Attribute attribute) {
    return attribute == NSLayoutConstraint::Width || attribute == NSLayoutConstraint::Height;
}

// "label.bottom", "label" for the same attribute of it, "width" for the element's own.
bool readItem(LayoutRule& rule, const QString& text) {
    const QString own = text.section('.', 0, 0), other = text.section('.', 1);
    // A bare attribute name wins over an element of that name: "width" leaves the item empty,
    // which means the element itself.
    if (other.isEmpty() && attributeNamed(own)) {
        rule.itemAttribute = attributeNamed(own);
        return true;
    }
    rule.item = own;
    rule.itemAttribute = other.isEmpty() ? rule.attribute : attributeNamed(other);
    return rule.itemAttribute != NSLayoutConstraint::NotAnAttribute;
}
}

// Converts the enum value straight to bool, which counts on NotAnAttribute being zero.
bool LayoutRule::isAttribute(const QString& name) { return attributeNamed(name); }

std::optional<LayoutRule> LayoutRule::read(const QString& attribute, const QString& text) {
    static const QRegularExpression form(R"(^\s*(>=|<=|==)?\s*([A-Za-z_]\w*(?:\.\w+)?)?\s*)"
                                         R"((?:\*\s*([\d.]+))?\s*([+-]?\s*[\d.]+)?\s*)"
                                         R"((?:@\s*([\d.]+))?\s*(?:#\s*(\w+))?\s*$)");
    const auto match = form.match(text);
    if (!match.hasMatch()) return {};
    LayoutRule rule;
    rule.attribute = attributeNamed(attribute);
    if (match.captured(1) == ">=") rule.relation = NSLayoutConstraint::GreaterThanOrEqual;
    if (match.captured(1) == "<=") rule.relation = NSLayoutConstraint::LessThanOrEqual;
    // The sign may stand apart from the number, so "+ 16" has to become "+16" before it is
    // converted.
    rule.constant = match.captured(4).remove(' ').toDouble();
    if (!match.captured(5).isEmpty()) rule.priority = match.captured(5).toFloat();
    rule.outlet = match.captured(6);

    const QString item = match.captured(2);
    if (item.isEmpty()) {
        // Without an item there must be a constant and nothing to multiply: "* 2" or "@750" alone
        // is no rule.
        if (match.captured(4).isEmpty() || !match.captured(3).isEmpty()) return {};
        // A size needs no partner: width="120" is a fixed length, while left="20" goes on to
        // become the superview's left plus 20.
        if (isSize(rule.attribute)) return rule;
        rule.item = "super";
        rule.itemAttribute = rule.attribute;
        return rule;
    }
    if (!match.captured(3).isEmpty()) rule.multiplier = match.captured(3).toDouble();
    if (!readItem(rule, item)) return {};
    return rule;
}

QList<LayoutRule> LayoutRule::readEdges(const QString& text) {
    QStringList insets = text.split(',');
    if (insets.size() == 1) insets = {text, text, text, text};
    if (insets.size() != 4) return {};
    QList<LayoutRule> rules;
    const char* const edges[] = {"top", "left", "bottom", "right"};
    for (int i = 0; i < 4; i++) {
        bool isNumber = false;
        const double inset = insets[i].trimmed().toDouble(&isNumber);
        if (!isNumber) return {};
        // Bottom and right are negated so that a positive inset points inwards: "8" gives top and
        // left 8, bottom and right -8.
        rules << *read(edges[i], QString::number(i < 2 ? inset : -inset));
    }
    return rules;
}
