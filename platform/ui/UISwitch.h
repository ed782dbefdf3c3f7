#pragma once

#include "platform/ui/UIControl.h"

// On or off, at a tap or a swipe.
class UISwitch : public UIControl {
    Q_OBJECT
    Q_PROPERTY(bool on READ isOn WRITE setOn)
    Q_PROPERTY(QColor onTintColor READ onTintColor WRITE setOnTintColor)
    Q_PROPERTY(QColor thumbTintColor READ thumbTintColor WRITE setThumbTintColor)
public:
    UISwitch() : UISwitch(QRectF()) {}
    explicit UISwitch(const QRectF& frame); // always 51 × 31

    bool isOn() const { return on; }
    void setOn(bool on) { setOn(on, false); }
    virtual void setOn(bool on, bool animated);

    QColor onTintColor() const;
    void setOnTintColor(const QColor& color);
    QColor thumbTintColor() const { return thumbColor; }
    void setThumbTintColor(const QColor& color);

    QSizeF intrinsicContentSize() const override { return {51, 31}; }
    QSizeF sizeThatFits(const QSizeF&) const override { return intrinsicContentSize(); }
    void layoutSubviews() override;

protected:
    bool beginTracking(UITouch* touch, const UIEvent& event) override;
    bool continueTracking(UITouch* touch, const UIEvent& event) override;
    void endTracking(UITouch* touch, const UIEvent& event) override;
    void stateChanged() override;

private:
    void refresh(bool animated);

    Ref<UIView> track, thumb;
    QColor onColor, thumbColor{Qt::white};
    bool on = false;
    bool shownOn = false; // while a finger is on it
    bool dragged = false;
};
