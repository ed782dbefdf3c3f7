#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UIViewController.h"

// A reader's panel of settings with the brightness on it. Its view covers the reader, and a touch beside the
// panel takes it away.
class BrightnessPanelController : public UIViewController {
    Q_OBJECT
    FIELD(Ref<UIView>, settingView)
    FIELD(Ref<UISlider>, brightnessSlider)
    FIELD(Ref<UIButton>, brightnessBtn)
public:
    double brightness();
    void setBrightness(double brightness);
    void dismiss();

    void viewDidLoad() override;
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;

protected:
    virtual void brightNessChanged(double brightness, bool isSystemBrightness) = 0;

    Q_SLOT void brightnessSliderValueChanged();
    Q_SLOT void brightnessBtnClicked();

private:
    void systemBrightnessUI(bool followsSystem);

    bool touchesBeginInBackView = false;
};
