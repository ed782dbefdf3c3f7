#pragma once

#include "app/Reader/Settings/BrightnessPanelController.h"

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
class ZQReaderSettingViewController : public BrightnessPanelController {
    Q_OBJECT
    FIELD(Ref<UIButton>, zoomFontBtn)
    FIELD(Ref<UIButton>, shrinkFontBtn)
public:
    QList<Ref<UIButton>> backgroundButtons;
    QList<Ref<UIButton>> formatButtons;

    Weak<ZQReaderSettingDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<ZQReaderSettingDelegate>& delegate) { delegate_ = delegate; }

    void setIsNightMode(bool isNightMode);

    void viewDidLoad() override;
    void viewWillLayoutSubviews() override;

private:
    Q_SLOT void zoomFontBtnClicked();
    Q_SLOT void shrinkFontBtnClicked();
    Q_SLOT void moreSettingBtnClicked();
    void brightNessChanged(double value, bool isSystemBrightness) override;
    void brightnessSliderValueEndChanged();
    void linespacingBtnClicked(UIButton* button);
    void backgroundBtnClicked(UIButton* button);

    using Choose = void (ZQReaderSettingViewController::*)(UIButton*);
    QList<Ref<UIButton>> addChoices(const QString& imageName, int count, Choose choose);
    void resetFontBtnState();

    Weak<ZQReaderSettingDelegate> delegate_;
};
