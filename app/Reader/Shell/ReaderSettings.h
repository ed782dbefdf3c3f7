#pragma once

#include "app/Reader/Settings/ZQMoreSettingViewController.h"
#include "app/Reader/Settings/ZQReaderSettingViewController.h"
#include "app/Services/OpenBooks/Kernel/ZQPageStyle.h"

class ReaderBrightness;
class ReaderControls;
class ZQEpubContentViewController;
class ZQReaderLeftViewController;

// How the open book looks. Makes its page style from the stored settings, shows the panels on which they are
// chosen, and applies and stores each choice at once.
class ReaderSettings : public Object, public ZQReaderSettingDelegate, public ZQMoreSettingDelegate {
    Q_OBJECT
public:
    ReaderSettings(UIViewController& reader, ZQEpubContentViewController& content, ReaderControls& controls,
                   ReaderBrightness& brightness, ZQReaderLeftViewController& panel);

    Ref<ZQReaderSettingViewController> settingViewController; // made on first use

    Ref<ZQPageStyle> pageStyleForCurrentSetting() const;
    void applyPageStyle();
    void followPageSize(); // lays the book out anew when the reader's size has changed

    bool isNightMode() const { return nightMode; }
    void toggleNightMode();
    int backgroundIndex() const; // of the current mode

    // Traditional characters are switched off for as long as a book is open that doesn't allow them.
    void applyBig5Setting();
    void restoreBig5Setting();

    void showPanel();
    bool isPanelShown() const;
    Q_SIGNAL void brightnessChosen();

    void brightNessChanged(double brightness, bool systemBrightness) override;
    void zoomFont() override { stepFontSize(1); }
    void shrinkFont() override { stepFontSize(-1); }
    void backgroundChanged(int index) override { chooseBackground(index, false); }
    void lineSpacingChanged(int index) override;
    void showMoreSettingView() override;

    void fontChanged(int index) override;
    void pageFlipAnimationChanged(int type) override;
    void pageFlipAreaChanged(int type) override;
    void nightModeBackgroundChanged(int index) override { chooseBackground(index, true); }
    QColor nightModeBackgroundColorForIndex(int index) override;
    void setBig5EncodingEnabled(bool enabled) override;

private:
    QSizeF pageSize() const;
    int perLineWordCountForFontScaleIndex(int index) const;
    void stepFontSize(int step);
    void showMode();
    void showBackground(); // around the pages, and as their texture
    void chooseBackground(int index, bool isNightMode);

    UIViewController& reader;
    ZQEpubContentViewController& content;
    ReaderControls& controls;
    ReaderBrightness& brightness;
    ZQReaderLeftViewController& panel;
    bool nightMode = false;
    bool suspendsBig5 = false;
    QSizeF styledSize; // of the page that the book was last laid out for
};
