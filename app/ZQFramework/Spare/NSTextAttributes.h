/*
 * Adds text attributes to a builder through free functions that can begin a chain. Nearly all of
 * them hand one value to the builder's set under the matching attribute name and return the
 * reference that set returns, so member calls can follow. The builder is taken by non-const
 * reference: it must be a named object, not a temporary, and it is changed in place.
 */
#pragma once

#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "platform/ui/NSTextAttachment.h"

// Further steps of a builder: TextAttributes::kern(attributes, 2).textColor(color).
namespace TextAttributes {
using Builder = NSTextAttributes;

// Goes through the builder's own textColor instead of set, so the two names have the same effect.
inline Builder& foregroundColor(Builder& text, const QColor& color) { return text.textColor(color); }
inline Builder& backgroundColor(Builder& text, const QColor& color) {
    return text.set(NSBackgroundColorAttributeName, color);
}
inline Builder& ligature(Builder& text, int ligature) { return text.set(NSLigatureAttributeName, ligature); }
inline Builder& kern(Builder& text, double kern) { return text.set(NSKernAttributeName, kern); }
// Sets the style alone; the line's colour is a separate attribute, set by underlineColor.
inline Builder& underlineStyle(Builder& text, int style) {
    return text.set(NSUnderlineStyleAttributeName, style);
}
inline Builder& underlineColor(Builder& text, const QColor& color) {
    return text.set(NSUnderlineColorAttributeName, color);
}
// Sets the colour alone and leaves the stroke's width as it is.
inline Builder& strokeColor(Builder& text, const QColor& color) {
    return text.set(NSStrokeColorAttributeName, color);
}
inline Builder& shadow(Builder& text, const NSShadow& shadow) {
    return text.set(NSShadowAttributeName, shadow);
}
inline Builder& textEffect(Builder& text, const QString& name) {
    return text.set(NSTextEffectAttributeName, name);
}
inline Builder& attachment(Builder& text, const NSTextAttachment& attachment) {
    return text.set(NSAttachmentAttributeName, attachment);
}
// The variant lets a caller pass a link as text or as an address object.
inline Builder& link(Builder& text, const QVariant& link) { return text.set(NSLinkAttributeName, link); }
inline Builder& baselineOffset(Builder& text, double offset) {
    return text.set(NSBaselineOffsetAttributeName, offset);
}
inline Builder& obliqueness(Builder& text, double obliqueness) {
    return text.set(NSObliquenessAttributeName, obliqueness);
}
inline Builder& expansion(Builder& text, double expansion) {
    return text.set(NSExpansionAttributeName, expansion);
}
inline Builder& writingDirection(Builder& text, const QList<int>& directions) {
    return text.set(NSWritingDirectionAttributeName, directions);
}
// The attribute holds a number, so true is stored as 1 and false as 0.
inline Builder& verticalGlyphForm(Builder& text, bool isVertical) {
    return text.set(NSVerticalGlyphFormAttributeName, int(isVertical));
}
}
