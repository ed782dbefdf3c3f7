#include "app/ZQ50UI/Widgets/ZQCheckbox.h"

#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCheckbox)

ZQCheckbox::ZQCheckbox(const QRectF& frame)
    : UIControl(frame), picture(make<UIImageView>()), label(make<UILabel>()) {
    addSubview(picture);
    addSubview(label);
    picture->setHorizontalHugging(layoutPriorityRequired);
    label->setHorizontalHugging(layoutPriorityDefaultHigh);
    gap = label->leftAnchor() == picture->rightAnchor();
    NSLayoutConstraint::activate({
        picture->leftAnchor() == leftAnchor(),
        picture->centerYAnchor() == centerYAnchor(),
        gap,
        label->rightAnchor() == rightAnchor(),
        label->topAnchor() == topAnchor(),
        label->bottomAnchor() == bottomAnchor(),
    });
    for (auto changed :
         {&ZQCheckbox::checkedChanged, &ZQCheckbox::defaultImageChanged, &ZQCheckbox::checkedImageChanged,
          &ZQCheckbox::textChanged, &ZQCheckbox::textColorChanged, &ZQCheckbox::textFontChanged,
          &ZQCheckbox::fontNameChanged, &ZQCheckbox::fontSizeChanged})
        connect(this, changed, this, &ZQCheckbox::updateUI);
    updateUI();
}

void ZQCheckbox::awakeFromNib() {
    UIControl::awakeFromNib();
    tapGestureSignal(this).subscribe(this, [this](UITapGestureRecognizer*) { setChecked(!checked()); });
}

Signal<bool> ZQCheckbox::switchSignal() {
    return tapGestureSignal(this).map([this](UITapGestureRecognizer*) {
        checked_ = !checked_;
        updateUI();
        return checked_;
    });
}

void ZQCheckbox::updateUI() {
    label->setText(text());
    const UIFont named = fontName().isEmpty() ? UIFont::systemFontOfSize(fontSize())
                                              : UIFont::fontWithName(fontName(), fontSize());
    label->setFont(textFont() ? textFont() : fontSize() > 0 ? named : UIFont());
    label->setTextColor(textColor());
    picture->setImage(checked() ? checkedImage() : defaultImage());
}

#include "moc_ZQCheckbox.cpp"
