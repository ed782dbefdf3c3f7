#pragma once

#include "platform/ui/UILabel.h"

// Shows a short piece of HTML, such as a comment or the rules of an offer, in small grey paragraphs.
class ZQ50HtmlLabel : public UILabel {
    Q_OBJECT
    Q_PROPERTY(QString html READ html WRITE setHtml)
public:
    using UILabel::UILabel;

    const QString& html() const { return html_; }
    void setHtml(const QString& html);

private:
    QString html_;
};
