/*
 * Adds line spacing, and for plain text also the strike-through, by handing UILabel an attributed
 * text. The attributes are built from the label's state at the moment of setting, so font, colour
 * and alignment should be set before the text.
 */
#include "app/ZQ50UI/Widgets/ZQLabel.h"

#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQLabel)

NSParagraphStyle ZQLabel::spacedParagraph() const {
    NSParagraphStyle paragraph;
    // Alignment and line break come from the label, so that the paragraph style does not bring
    // defaults of its own.
    paragraph.lineSpacing = textLineSpacing;
    paragraph.alignment = textAlignment();
    paragraph.lineBreakMode = lineBreakMode();
    return paragraph;
}

void ZQLabel::setText(const QString& text) {
    // Only a null text is passed on as it is; an empty one still gets the attributes.
    if (text.isNull() || textLineSpacing == 0) return UILabel::setText(text);
    const QVariantMap attributes =
        NSTextAttributes::builder()
            .paragraphStyle(spacedParagraph())
            .font(font())
            .textColor(textColor())
            .strikeThroughStyle(strikeLineStyle)
            .strokeWidth(strikeLineWidth)
            .strikeThroughColor(strikeLineColor.isValid() ? strikeLineColor : textColor())
            .attributes;
    UILabel::setAttributedText(NSAttributedString(text, attributes));
}

// The spacing goes to the first stretch alone; the others keep their own.
void ZQLabel::setAttributedText(const NSAttributedString& text) {
    if (text.isEmpty() || textLineSpacing == 0) return UILabel::setAttributedText(text);
    NSAttributedString spaced = text;
    // Works on a copy. If the first run covers 4 of 10 characters, only those 4 get the style.
    spaced.addAttribute(NSParagraphStyleAttributeName, QVariant::fromValue(spacedParagraph()),
                        text.runs().first().range);
    UILabel::setAttributedText(spaced);
}

#include "moc_ZQLabel.cpp"
