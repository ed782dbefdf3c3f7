#pragma once

#include "platform/ui/NSLayoutConstraint.h"

#include <optional>

// One constraint as a layout file writes it, in the attribute that it is for:
//     left="20"                            the superview's left edge and 20 points
//     top="textLabel.bottom + 16"          another element by its outlet or id
//     height="width * 1.4"                 the element's own width
//     width=">= 120 @750 #widthConstraint" relation, priority, outlet
struct LayoutRule {
    NSLayoutConstraint::Attribute attribute = NSLayoutConstraint::NotAnAttribute;
    NSLayoutConstraint::Relation relation = NSLayoutConstraint::Equal;
    QString item; // empty: the element itself; "super": what it lies in
    NSLayoutConstraint::Attribute itemAttribute = NSLayoutConstraint::NotAnAttribute;
    double multiplier = 1;
    double constant = 0;
    float priority = layoutPriorityRequired;
    QString outlet;

    static bool isAttribute(const QString& name);
    static std::optional<LayoutRule> read(const QString& attribute, const QString& text);
    // "0" or "top,left,bottom,right": all four edges to the superview's, inset.
    static QList<LayoutRule> readEdges(const QString& text);
};
