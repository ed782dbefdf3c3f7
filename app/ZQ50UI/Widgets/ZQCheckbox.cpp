/*
 * Lays out an image and a caption and redraws both from the properties. Each property's signal
 * leads to updateUI(). Taps are followed after awakeFromNib() or the first switchSignal(), and
 * what a tap does depends on whether anybody has asked for that signal.
 */
#include "app/ZQ50UI/Widgets/ZQCheckbox.h"

#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCheckbox)

ZQCheckbox::ZQCheckbox(const QRectF& frame)
    : UIControl(frame), picture(make<UIImageView>()), label(make<UILabel>()) {
    addSubview(picture);
    addSubview(label);
    // The image hugs harder than the caption, so spare width goes to the caption.
    picture->setHorizontalHugging(layoutPriorityRequired);
    label->setHorizontalHugging(layoutPriorityDefaultHigh);
    // Kept as a member because spacing is this constraint's constant.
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
    followTaps();
}

Signal<bool> ZQCheckbox::switchSignal() {
    followTaps();
    // Made on first demand; its presence switches taps from setChecked() to the signal.
    if (!switches) switches.emplace(this);
    return switches->signal();
}

// One recognizer for all who listen: of several, only one would get the tap.
void ZQCheckbox::followTaps() {
    // A view from a layout file may come here twice, from awakeFromNib() and from switchSignal().
    if (std::exchange(followsTaps, true)) return;
    tapGestureSignal(this).subscribe(this, [this](UITapGestureRecognizer*) {
        if (!switches) return setChecked(!checked());
        // Writing the field skips checkedChanged, so the redraw is done by hand, before listeners
        // hear the new state.
        checked_ = !checked_;
        updateUI();
        switches->send(checked_);
    });
}

void ZQCheckbox::updateUI() {
    label->setText(text());
    const UIFont named = fontName().isEmpty() ? UIFont::systemFontOfSize(fontSize())
                                              : UIFont::fontWithName(fontName(), fontSize());
    // textFont wins; then a size above 0 gives the named font or, without a name, the system's;
    // otherwise an empty font is set.
    label->setFont(textFont() ? textFont() : fontSize() > 0 ? named : UIFont());
    label->setTextColor(textColor());
    picture->setImage(checked() ? checkedImage() : defaultImage());
}

#include "moc_ZQCheckbox.cpp"
