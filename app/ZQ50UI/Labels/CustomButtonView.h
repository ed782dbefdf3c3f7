#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/UIButton.h"

class CustomButtonView;

class CustomButtonViewDelegate {
public:
    virtual ~CustomButtonViewDelegate() = default;
    virtual void customButtonViewClick(CustomButtonView*) {}
};

// A title with a small image behind it that can be tapped, made for the navigation bar. Get one with
// loadNibWithName<CustomButtonView>("CustomButtonView"), set what it shows, and call updateLayoutSubViews().
class CustomButtonView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIButton>, myButton)
    FIELD(Ref<UIImageView>, myImageView)
    FIELD(Ref<NSLayoutConstraint>, centerXConstraint)
public:
    QString normalTitle;
    QString higlightTitle; // kept, and not shown
    UIFont customFont;     // 17 points without one
    QColor normalClolor;   // white without one
    QColor higlightClolor;
    UIImage normalImage;
    double centerXConstant = 0; // moves the title sideways; 0 leaves it where it is
    Weak<CustomButtonViewDelegate> delegate;

    void updateLayoutSubViews();
    Q_SLOT void myButtonAction();
};
