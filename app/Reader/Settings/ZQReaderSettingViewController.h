#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UIViewController.h"

// Applies and stores what is chosen on the panel.
class ZQReaderSettingDelegate {
public:
    virtual ~ZQReaderSettingDelegate() = default;
    virtual void brightNessChanged(double brightness, bool systemBrightness) = 0;
    virtual void zoomFont() = 0;
    virtual void shrinkFont() = 0;
    virtual void backgroundChanged(int index) = 0;
    virtual void lineSpacingChanged(int index) = 0;
    virtual void showMoreSettingView() = 0;
};

// The everyday settings, on a panel at the foot of a clear view that covers the reader. A touch beside the
// panel closes it.
class ZQReaderSettingViewController : public UIViewController {
    Q_OBJECT
    FIELD(Ref<UIView>, settingView)
    FIELD(Ref<UISlider>, brightnessSlider)
    FIELD(Ref<UIButton>, zoomFontBtn)
    FIELD(Ref<UIButton>, brightnessBtn)
    FIELD(Ref<UIButton>, shrinkFontBtn)
public:
    QList<Ref<UIButton>> backgroundButtons;
    QList<Ref<UIButton>> formatButtons;

    Weak<ZQReaderSettingDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<ZQReaderSettingDelegate>& delegate) { delegate_ = delegate; }

    double brightness();
    void setBrightness(double brightness);
    void setIsNightMode(bool isNightMode);
    void dismiss(); // fades, and takes the view out of its superview

    void viewDidLoad() override;
    void viewWillLayoutSubviews() override;
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;

private:
    Q_SLOT void brightnessSliderValueChanged();
    Q_SLOT void brightnessBtnClicked();
    Q_SLOT void zoomFontBtnClicked();
    Q_SLOT void shrinkFontBtnClicked();
    Q_SLOT void moreSettingBtnClicked();
    void brightnessSliderValueEndChanged();
    void linespacingBtnClicked(UIButton* button);
    void backgroundBtnClicked(UIButton* button);

    using Choose = void (ZQReaderSettingViewController::*)(UIButton*);
    QList<Ref<UIButton>> addChoices(const QString& imageName, int count, Choose choose);
    void systemBrightnessUI(bool followsSystem);
    void resetFontBtnState();

    Weak<ZQReaderSettingDelegate> delegate_;
    bool touchesBeginInBackView = false;
};
