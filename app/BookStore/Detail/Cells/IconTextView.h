#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// An icon and a text side by side. What is not set, or not above 0, is grey, 12 and 5.
class IconTextView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, iconView)
    FIELD(Ref<UILabel>, textLabel)
    FIELD(Ref<NSLayoutConstraint>, spacingConstraint)
    OBSERVED(UIImage, icon, setIcon)
    OBSERVED(QString, text, setText)
    OBSERVED(QColor, textColor, setTextColor)
    OBSERVED(double, fontSize, setFontSize)
    OBSERVED(double, spacing, setSpacing)
public:
    IconTextView() : IconTextView(QRectF()) {}
    explicit IconTextView(const QRectF& frame);

private:
    void refresh();
};
