#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/NSTextAttachment.h"
#include "platform/ui/UIFont.h"

// Attributes of text, one after the other:
//     NSTextAttributes::builder().fontWithName("FZLTHK--GBK1-0", 14).textColor(color).attributes
class NSTextAttributes {
public:
    static NSTextAttributes builder() { return {}; }

    NSTextAttributes& font(const UIFont& font) { return set(NSFontAttributeName, font); }
    NSTextAttributes& fontWithName(const QString& name, float size) {
        return font(UIFont::fontWithName(name, size));
    }
    NSTextAttributes& paragraphStyle(const NSParagraphStyle& style) {
        return set(NSParagraphStyleAttributeName, style);
    }
    NSTextAttributes& foregroundColor(const QColor& color) {
        return set(NSForegroundColorAttributeName, color);
    }
    NSTextAttributes& textColor(const QColor& color) { return foregroundColor(color); }
    NSTextAttributes& backgroundColor(const QColor& color) {
        return set(NSBackgroundColorAttributeName, color);
    }
    NSTextAttributes& ligature(int ligature) { return set(NSLigatureAttributeName, ligature); }
    NSTextAttributes& kern(double kern) { return set(NSKernAttributeName, kern); }
    NSTextAttributes& strikeThroughStyle(int style) { return set(NSStrikethroughStyleAttributeName, style); }
    NSTextAttributes& strikeThroughColor(const QColor& color) {
        return set(NSStrikethroughColorAttributeName, color);
    }
    NSTextAttributes& underlineStyle(int style) { return set(NSUnderlineStyleAttributeName, style); }
    NSTextAttributes& underlineColor(const QColor& color) {
        return set(NSUnderlineColorAttributeName, color);
    }
    NSTextAttributes& strokeColor(const QColor& color) { return set(NSStrokeColorAttributeName, color); }
    NSTextAttributes& strokeWidth(double width) { return set(NSStrokeWidthAttributeName, width); }
    NSTextAttributes& shadow(const NSShadow& shadow) { return set(NSShadowAttributeName, shadow); }
    NSTextAttributes& textEffect(const QString& name) { return set(NSTextEffectAttributeName, name); }
    NSTextAttributes& attachment(const NSTextAttachment& attachment) {
        return set(NSAttachmentAttributeName, attachment);
    }
    NSTextAttributes& link(const QVariant& link) { return set(NSLinkAttributeName, link); }
    NSTextAttributes& baselineOffset(double offset) { return set(NSBaselineOffsetAttributeName, offset); }
    NSTextAttributes& obliqueness(double obliqueness) { return set(NSObliquenessAttributeName, obliqueness); }
    NSTextAttributes& expansion(double expansion) { return set(NSExpansionAttributeName, expansion); }
    NSTextAttributes& writingDirection(const QList<int>& directions) {
        return set(NSWritingDirectionAttributeName, directions);
    }
    NSTextAttributes& verticalGlyphForm(bool vertical) {
        return set(NSVerticalGlyphFormAttributeName, int(vertical));
    }

    QVariantMap attributes;

private:
    template <typename T>
    NSTextAttributes& set(const QString& name, const T& value) {
        attributes[name] = QVariant::fromValue(value);
        return *this;
    }
};
