#pragma once

#include "platform/core/Subject.h"
#include "platform/ui/UIControl.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// An image that tells whether something is chosen, and a caption beside it. One from a layout file turns over
// at every tap; one made in code leaves taps to the screen, which listens to switchSignal().
class ZQCheckbox : public UIControl {
    Q_OBJECT
    OBSERVED(bool, checked, setChecked)
    OBSERVED(UIImage, defaultImage, setDefaultImage)
    OBSERVED(UIImage, checkedImage, setCheckedImage)
    OBSERVED(QString, text, setText)
    OBSERVED(QColor, textColor, setTextColor)
    OBSERVED(UIFont, textFont, setTextFont) // in place of the next two
    OBSERVED(QString, fontName, setFontName)
    OBSERVED(double, fontSize, setFontSize)
    Q_PROPERTY(double spacing READ spacing WRITE setSpacing)
public:
    ZQCheckbox() : ZQCheckbox(QRectF()) {}
    explicit ZQCheckbox(const QRectF& frame);

    double spacing() const { return gap->constant(); } // between the image and the caption
    void setSpacing(double spacing) { gap->setConstant(spacing); }
    UILabel* textLabel() const { return label.get(); }
    UIImageView* imageView() const { return picture.get(); }

    // Turns the state over at every tap and sends the new one; observers of checked hear nothing of it.
    Signal<bool> switchSignal();

    void awakeFromNib() override;

private:
    void followTaps();
    void updateUI();

    Ref<UIImageView> picture;
    Ref<UILabel> label;
    Ref<NSLayoutConstraint> gap;
    std::optional<Subject<bool>> switches;
    bool followsTaps = false;
};
