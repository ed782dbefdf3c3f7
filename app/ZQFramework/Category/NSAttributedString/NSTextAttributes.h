/*
 * Collects text attributes in a map through setters that return the builder itself, so that calls
 * can be chained. The typed setters pass through set, which files the value under the platform's
 * attribute name.
 */
#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIFont.h"

// Attributes of text, one after the other:
//     NSTextAttributes::builder().fontWithName("FZLTHK--GBK1-0", 14).textColor(color).attributes
class NSTextAttributes {
public:
    // The builder is a temporary and the setters return references to it, so a chain has to copy
    // out attributes, or the builder, before its statement ends.
    static NSTextAttributes builder() { return {}; }

    // Setting a name again replaces its earlier value.
    template <typename T>
    NSTextAttributes& set(const QString& name, const T& value) {
        attributes[name] = QVariant::fromValue(value);
        return *this;
    }

    NSTextAttributes& font(const UIFont& font) { return set(NSFontAttributeName, font); }
    NSTextAttributes& fontWithName(const QString& name, float size) {
        return font(UIFont::fontWithName(name, size));
    }
    NSTextAttributes& paragraphStyle(const NSParagraphStyle& style) {
        return set(NSParagraphStyleAttributeName, style);
    }
    NSTextAttributes& textColor(const QColor& color) { return set(NSForegroundColorAttributeName, color); }
    NSTextAttributes& strikeThroughStyle(int style) { return set(NSStrikethroughStyleAttributeName, style); }
    NSTextAttributes& strikeThroughColor(const QColor& color) {
        return set(NSStrikethroughColorAttributeName, color);
    }
    NSTextAttributes& strokeWidth(double width) { return set(NSStrokeWidthAttributeName, width); }

    QVariantMap attributes;
};
