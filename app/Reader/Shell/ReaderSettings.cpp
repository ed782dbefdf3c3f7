/*
 * Builds the page style from the stored settings, and passes what is chosen on the panels to the
 * content, the bars and the brightness. Choices go into ZQGlobal, from which the next style is
 * made. The shared nightMode decides which of two stored backgrounds counts, and chooseBackground
 * is the one way by which it changes after construction. applyBig5Setting and restoreBig5Setting
 * belong together around an open book: the second undoes just what the first has switched off.
 */
#include "app/Reader/Shell/ReaderSettings.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Fonts/ZQReaderFontManager.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Reader/Shell/ReaderBrightness.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/SidePanel/ZQReaderLeftViewController.h"
#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"

namespace Values = ZQReaderSettingValues;

namespace {

int storedFontScaleIndex() {
    const qint64 index = ZQGlobal::getReaderFontScaleIndex();
    // The range is checked before the narrowing to int, so a huge stored number can't wrap round
    // into a valid index. Whatever lies outside becomes 0, the default size.
    return index < Values::smallestFontScaleIndex || index > Values::largestFontScaleIndex ? 0 : int(index);
}

QString currentFontFile() {
    const Ref<ZQReaderFont> font = ZQReaderFontManager::sharedManager().currentFont();
    return font ? font->fontFilePath() : QString();
}

}

ReaderSettings::ReaderSettings(UIViewController& reader, ZQEpubContentViewController& content,
                               ReaderControls& controls, ReaderBrightness& brightness,
                               ZQReaderLeftViewController& panel)
    : reader(reader),
      content(content),
      controls(controls),
      brightness(brightness),
      panel(panel),
      nightMode(ZQGlobal::getReaderNightModeState()) {
    showMode();
    showBackground();
}

QSizeF ReaderSettings::pageSize() const { return content.view()->size(); }

int ReaderSettings::perLineWordCountForFontScaleIndex(int index) const {
    return Values::perLineWordCountForFontScaleIndex(index, pageSize().width());
}

Ref<ZQPageStyle> ReaderSettings::pageStyleForCurrentSetting() const {
    return ZQPageStyle::pageStyleUsingBlock([this](ZQPageStyle& style) {
        // The page size is cut from the screen size by the margins, so this must come first. Both
        // are in pixels, while the count of characters below is worked out from the width in
        // points.
        style.screenSize = pixelSizeFromPoints(pageSize());
        style.pageSize = style.screenSize.shrunkBy(style.margine);
        style.numberOfCharsOneLine = perLineWordCountForFontScaleIndex(storedFontScaleIndex());
        style.defaultNumberOfCharsOneLine = perLineWordCountForFontScaleIndex(0);
        style.backgroundColor = Values::backgroundColor(backgroundIndex(), nightMode);
        style.foregroundColor = Values::textColor(nightMode);
        style.fontFilePath = currentFontFile();
        style.verticalSpaceFactor = Values::lineSpacing(int(ZQGlobal::getReaderLineSpacingIndex()));
    });
}

void ReaderSettings::applyPageStyle() {
    // Remembered for followPageSize, which would otherwise lay the book out again for the same
    // size.
    styledSize = pageSize();
    content.setPageStyle(pageStyleForCurrentSetting());
}

void ReaderSettings::followPageSize() {
    // styledSize starts out invalid, so the first real size counts as a change. An empty size is
    // passed over, as no text can be laid out in it.
    if (pageSize() != styledSize && !pageSize().isEmpty()) applyPageStyle();
}

int ReaderSettings::backgroundIndex() const { return int(ZQGlobal::getReaderBackgroundIndex(nightMode)); }

void ReaderSettings::showBackground() {
    const QColor color = Values::backgroundColor(backgroundIndex(), nightMode);
    const UIImage texture = Values::pageBackgroundImage(backgroundIndex(), nightMode);
    reader.view()->setBackgroundColor(color);
    panel.setBackground(color, texture);
    content.view()->setBackgroundColor(color);
    content.setPageBackgroundImage(texture);
}

void ReaderSettings::showMode() {
    controls.setIsNightMode(nightMode);
    brightness.setIsNightMode(nightMode);
    panel.setIsNightMode(nightMode);
    content.isNightMode = nightMode;
    // Read after the brightness has been told the mode, so that an open panel shows the value that
    // goes with it.
    if (settingViewController) settingViewController->setBrightness(brightness.storedValue());
}

void ReaderSettings::chooseBackground(int index, bool isNightMode) {
    // Picking a night background by day also switches to night, and the other way round. Within
    // the same mode the bars and the brightness are left alone.
    if (std::exchange(nightMode, isNightMode) != isNightMode) {
        ZQGlobal::setReaderNightModeState(nightMode);
        showMode();
    }
    // Stored under the new mode and before showBackground, which reads the index back. The other
    // mode keeps its own choice.
    ZQGlobal::setReaderBackgroundIndex(index, nightMode);
    showBackground();
    content.setBackgroundColor(Values::backgroundColor(index, nightMode), Values::textColor(nightMode));
}

void ReaderSettings::toggleNightMode() {
    // Takes the index stored for the mode being entered: with 1 for day and 3 for night, switching
    // goes between 1 and 3 and changes neither.
    chooseBackground(int(ZQGlobal::getReaderBackgroundIndex(!nightMode)), !nightMode);
    addReaderClick("nightModel");
}

QColor ReaderSettings::nightModeBackgroundColorForIndex(int index) {
    // An index outside the night backgrounds gives an invalid colour instead of reaching into the
    // table.
    return index >= 0 && index < Values::nightBackgroundCount ? Values::backgroundColor(index, true)
                                                              : QColor();
}

void ReaderSettings::applyBig5Setting() {
    // True just when the reader had the setting on and this book doesn't support it; a setting
    // that was off is thus not switched on at the end.
    suspendsBig5 = ZQGlobal::isBig5EncodingEnabled() && !content.isBig5Supported();
    if (suspendsBig5) ZQGlobal::setIsBig5EncodingEnabled(false);
    // Read anew, since the line above may have switched the setting off.
    ZQKernel::setBig5EncodingEnabled(ZQGlobal::isBig5EncodingEnabled());
}

void ReaderSettings::restoreBig5Setting() {
    // The flag is cleared in the same step, so a second call changes nothing.
    if (std::exchange(suspendsBig5, false)) ZQGlobal::setIsBig5EncodingEnabled(true);
}

void ReaderSettings::setBig5EncodingEnabled(bool enabled) {
    ZQKernel::setBig5EncodingEnabled(enabled);
    // While chapters are still loading, the pages on show aren't made anew.
    if (!content.isLoadingChapters()) content.reloadPageViews();
}

void ReaderSettings::showPanel() {
    if (!settingViewController) {
        settingViewController = make<ZQReaderSettingViewController>();
        settingViewController->setDelegate(this);
        settingViewController->view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    }
    // The panel is kept after its first use, so its brightness and mode may be out of date each
    // time it is shown.
    settingViewController->setBrightness(brightness.storedValue());
    settingViewController->setIsNightMode(nightMode);
    controls.setHidden(true, true);
    settingViewController->view()->setFrame(reader.view()->bounds());
    reader.view()->addSubview(settingViewController->view());
}

bool ReaderSettings::isPanelShown() const {
    // Once made, the panel lives on after it is closed; whether it has a superview tells if it is
    // on the screen.
    return settingViewController && settingViewController->view()->superview();
}

void ReaderSettings::showMoreSettingView() {
    const auto page = make<ZQMoreSettingViewController>();
    page->setIsBig5EncodingSupported(content.isBig5Supported());
    page->setDelegate(this);
    const auto navigation = make<ZQ50NavigationController>();
    navigation->setViewControllers({page});
    reader.presentViewController(navigation, true);
    if (settingViewController) settingViewController->dismiss();
    addReaderClick("otherSettingInRead");
}

void ReaderSettings::brightNessChanged(double value, bool systemBrightness) {
    brightness.choose(value, systemBrightness);
    emit brightnessChosen();
}

void ReaderSettings::stepFontSize(int step) {
    const int index = storedFontScaleIndex() + step;
    // At either end of the range the step has no effect: nothing is laid out, stored or reported.
    if (index < Values::smallestFontScaleIndex || index > Values::largestFontScaleIndex) return;
    const int count = perLineWordCountForFontScaleIndex(index);
    // The count for index 0 goes along as the default, as it does in the page style.
    content.setPerLineWordCount(count, perLineWordCountForFontScaleIndex(0));
    ZQGlobal::setReaderFontScaleIndex(index);
    addReaderClick("fontChange", {{"fontSize", count}});
}

void ReaderSettings::lineSpacingChanged(int index) {
    if (index < 0 || index >= Values::lineSpacingCount) return;
    content.setLinespacingStyle(Values::lineSpacing(index));
    ZQGlobal::setReaderLineSpacingIndex(index);
}

void ReaderSettings::fontChanged(int index) {
    // Comes before currentFontFile, which asks the font manager for the font that is current by
    // then.
    ZQGlobal::setReaderFontIndex(index);
    content.setFont(currentFontFile());
}

void ReaderSettings::pageFlipAnimationChanged(int type) {
    if (type >= ZQContentScrollView::Continuous && type <= ZQContentScrollView::NoEffect)
        content.setFlipPageAnimation(type);
    ZQGlobal::setReaderPageFlipAnimationType(type);
}

// Stored without telling the content, as the pages themselves look the same.
void ReaderSettings::pageFlipAreaChanged(int type) { ZQGlobal::setReaderPageFlipAreaType(type); }

#include "moc_ReaderSettings.cpp"
