#pragma once

#include "platform/ui/UILabel.h"

// A label with room between its lines, whose text may be struck through. What is set here holds for the texts
// that are set afterwards; without line spacing it is a plain label.
class ZQLabel : public UILabel {
    Q_OBJECT
    FIELD(double, textLineSpacing)
    FIELD(int, strikeLineStyle)
    FIELD(double, strikeLineWidth)
    FIELD(QColor, strikeLineColor) // the text's own without one
public:
    using UILabel::UILabel;

    void setText(const QString& text) override;
    void setAttributedText(const NSAttributedString& text) override;

private:
    NSParagraphStyle spacedParagraph() const;
};
