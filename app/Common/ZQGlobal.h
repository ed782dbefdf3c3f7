#pragma once

#include "platform/core/UserDefaults.h"

// Small settings and marks that outlive the program, each under a key of the user defaults, and read as
// false, 0 or nothing until they are set.
//
// Early versions left further keys behind, which must not get another meaning: appid, channelid, CustId,
// InstalledClientVersion, FileArchVersion, Intrduction, isFileToDb, isFileToMarkDb, isFirstOpenSplash4.4,
// isGiveUpGetFreeBook, isHaveNewMessage, isLogin, isOpenApp3_4_0, isOpenRecommandFunction,
// isOpenSendFreeBook, isOpenv3.0App, isReceiveNotification, isRepeatOpenSendFreeBook, isShowSendBookPackage,
// isTimeRemind, isUpdateShelfBooksReadProcess, isWawlletNew, LastGetTime, lastSelectedShelfCategory,
// lastSelectPurchaseCategory, lastSelectShelfCategory, OldUserName, personNotificationUnReadNum, productIds,
// publicNotificationLastRequestTime, publicNotificationUnReadNum, replyRoughDraft_*, sendRoughDraft_*,
// timeSetting, userid, weixinToken.
namespace ZQGlobal {
template <typename T>
T stored(const QString& key, const T& otherwise = {}) {
    const QVariant value = UserDefaults::standard().object(key);
    return value.isValid() ? value.value<T>() : otherwise;
}
enum Writing { Soon, AtOnce }; // AtOnce: it must outlive a crash that follows
void store(const QString& key, const QVariant& value, Writing writing);

#define SETTING(Type, getter, setter, key, writing, ...)                                                     \
    inline Type getter() { return stored<Type>(key, Type{__VA_ARGS__}); }                                    \
    inline void setter(const Type& value) { store(key, QVariant::fromValue(value), writing); }

// Versions and installation.
SETTING(QString, getInstalledDatabaseVersion, setInstalledDatabaseVersion, "DatabaseVersion", AtOnce)
bool hasOpenCurrentVersion();
void setOpenCurrentVersion(bool isOpen);
QString noLongerRateVersion(); // on which the user declined to rate the application
void setNoLongerRateOnCurrentVersion();
double closeRemindRateTime(); // when the user last put the question off, in seconds since 1970; or -1
void setCloseRemindRateTime();
// The preset books were put on the shelf.
SETTING(bool, isFirstUsed, setIsFirstUsed, "VelmoraFreeBookFirstUse", AtOnce)

// The shelf and the page on which shaking wins gifts.
SETTING(qint64, getBookshelfSortedMode, setBookshelfSortedMode, "BookshelfSortedMode", AtOnce)
SETTING(bool, isShakeSoundOff, setShakeSoundIsOff, "isOffShakeSound", AtOnce)
SETTING(QString, getNewShakeEBookNumber, setNewShakeEBookNumber, "newShakeEBookNumber", AtOnce)
SETTING(bool, getShakeBellStatus, setShakeBellStatus, "isShowNewShakeBell", AtOnce)

// How books look, by day and by night.
float getReaderBrightness(bool nightMode);
void setReaderBrightness(float brightness, bool nightMode);
qint64 getReaderBackgroundIndex(bool nightMode);
void setReaderBackgroundIndex(qint64 index, bool nightMode);
SETTING(bool, getSystemReaderBrightness, setSystemReaderBrightness, "ReaderSystemBrightness", AtOnce)
SETTING(bool, getReaderNightModeState, setReaderNightModeState, "ReaderNightMode", AtOnce)
SETTING(qint64, getReaderFontScaleIndex, setReaderFontScaleIndex, "ReaderFontScaleIndex", AtOnce)
SETTING(qint64, getReaderLineSpacingIndex, setReaderLineSpacingIndex, "ReaderLineSpacingIndex", Soon)
SETTING(qint64, getReaderFontIndex, setReaderFontIndex, "ReaderFontIndex", Soon)
SETTING(bool, isBig5EncodingEnabled, setIsBig5EncodingEnabled, "IsBig5EncodingEnabled", AtOnce)

// How books behave.
SETTING(qint64, getReaderPageFlipAnimationType, setReaderPageFlipAnimationType, "ReaderPageFlipAnimation",
        AtOnce)
SETTING(qint64, getReaderPageFlipAreaType, setReaderPageFlipAreaType, "ReaderPageFlipArea", AtOnce)
SETTING(bool, isAutoBuyEnabled, setIsAutoBuyEnabled, "IsAutoBuyEnabled", AtOnce, true)
SETTING(bool, shouldAutoDownloadFont, setShouldAutoDownloadFont, "AutoDownloadFont", Soon)
SETTING(double, getTTSSpeechRate, setTTSSpeechRate, "TTSSpeechRate5.0", Soon, 60)
SETTING(QVariant, currentSpeechVoice, setCurrentSpeechVoice, "CurrentSpeechVoice", AtOnce)
SETTING(bool, isHorizontalRead, setIsHorizontalRead, "isHorizontalRead", Soon)
SETTING(bool, isSimulateAnimation, setIsSimulateAnimation, "isSimulateAnimation", Soon)
SETTING(bool, isDisPlayGesture, setIsDisPlayGesture, "isDisPlayGesture", Soon)

// The current book. Its file and the style sheet are kept by name, and answered with today's folder.
SETTING(QVariant, getCurrentBook, setCurrentBook, "curBookId", Soon)
SETTING(bool, isCurrentBookBought, setCurrentBookType, "curBookBought", Soon)
QString getCurrentBookFile(); // null when there is none
void setCurrentBookFile(const QString& path);
QString getCssFileName();
void setCssFileName(const QString& name);

// The last book is opened again at the start only when it was open at the end and had opened well.
SETTING(bool, isReadingWhenLastTerminate, setIsReading, "IsReading", AtOnce)
SETTING(bool, isBookOpeningNormal, setIsBookOpeningNormal, "IsOpeningNormal", AtOnce)
bool isAutoOpenLastReadBookOn();
void setIsAutoOpenLastReadBookOn(bool isOn);

// Tips and guides that were shown.
SETTING(bool, hasOpenNewReader, setHasOpenNewReader, "HasOpenNewReader", Soon)
SETTING(bool, isAlreadyShowCategoryTip, setIsAlreadyShowCategoryTip, "AlreadyShowCategoryTip", Soon)
SETTING(bool, isAlreadyShowBrightnessTip, setIsAlreadyShowBrightnessTip, "AlreadyShowBrightnessTip", Soon)
SETTING(bool, isAlreadyShowSettingTip, setIsAlreadyShowSettingTip, "AlreadyShowSettingTip", Soon)
SETTING(bool, isAlreadyShowTTSTip, setIsAlreadyShowTTSTip, "IsAlreadyShowTTSTip", Soon)
SETTING(bool, isAlreadyShowDownloadFontTip, setIsAlreadyShowDownloadFontTip, "AlreadyShowDownloadFontTip",
        Soon)
SETTING(bool, isAlreadyShowDoLineTip, setIsAlreadyShowDoLineTip, "AlreadyShowDoLineTip", Soon)
SETTING(bool, hasShowAnswerGuideView, setHasShowAnswerGuideView, "IsShowAnswerGuideView", Soon)
SETTING(bool, isBrightnessGestureHaveBeenUsed, setIsBrightnessGestureHaveBeenUsed,
        "isBrightnessGestureHaveBeenUsed", Soon)
SETTING(bool, isCatalogGestureHaveBeenUsed, setIsCatalogGestureHaveBeenUsed, "isCatalogGestureHaveBeenUsed",
        Soon)
SETTING(bool, isFirstRead, setIsFirstRead, "isFirstRead", Soon)
SETTING(bool, isFirstAddMark, setIsFirstAddMark, "isFirstAddMark", Soon)
SETTING(bool, isFirstSearch, setIsFirstSearch, "isFirstSearch", Soon)
SETTING(bool, isFirstShoppingCart, setIsFirstShoppingCart, "isFirstShoppingCart", Soon)
SETTING(bool, isFirstIntoBookShelf, setIsFirstIntoBookShelf, "isFirstIntoBookShelf", Soon)
SETTING(bool, isFirstEditBookShelf, setIsFirstEditBookShelf, "isFirstEditBookShelf", Soon)
SETTING(bool, hasShowRechargeLeadView, setHasShowRechargeLeadView, "hasShowRechargeLeadView", AtOnce)
SETTING(bool, hasShowShakeLeadView, setHasShowShakeLeadView, "hasShowShakeLeadView", AtOnce)
SETTING(bool, hasShowSearchBarGuideView, setHasShowSearchBarGuideView, "hasShowSearchBarGuideView", AtOnce)
// These five share the dictionary "showGuideView".
bool hasShownGuide(const QString& name);
void setHasShownGuide(const QString& name, bool isShown);
#define GUIDE(getter, setter)                                                                                \
    inline bool getter() { return hasShownGuide(#getter); }                                                  \
    inline void setter(bool isShown) { setHasShownGuide(#getter, isShown); }
GUIDE(hasShowMainPageGuideView, setHasShowMainPageGuideView)
GUIDE(hasShowUserCenterGuide, setHasShowUserCenterGuide)
GUIDE(hasShowHomeGuideView, setHasShowHomeGuideView)
GUIDE(hasShowCloudShelfGuideView, setHasShowCloudShelfGuideView)
GUIDE(hasShowBookFriendGuideView, setHasShowBookFriendGuideView)
#undef GUIDE
void resetAllGuide(); // they are shown again; the home tab does so at once

// Synchronisation and mobile data.
SETTING(bool, isAutoSyncOn, setIsAutoSyncOn, "isAutoSyncOn", Soon, true)
SETTING(bool, isOnlySyncInWifi, setIsOnlySyncInWifi, "isOnlySyncInWifi", Soon, true)
SETTING(bool, doNotShowSyncUse3GConfirmAlert, setDoNotShowSyncUse3GConfirmAlert,
        "doNotShowSyncUse3GConfirmAlert", AtOnce)
SETTING(bool, hasClickedSyncSetting, setHasClickedSyncSetting, "hasClickedSyncSetting", Soon)
SETTING(bool, isPermitUseMobileData, setPermitUseMobileData, "IsPermitUseMobileData", Soon)
SETTING(bool, isNoWarningForPermitUseMobileData, setNoWarningForPermitUseMobileData,
        "IsNoWarningForPermitUseMobileData", Soon)
SETTING(bool, isPermitDownloadCartoonInMobile, setPermitDownloadCartoonInMobile,
        "IsPermitDownloadCartoonInMobile", Soon)
SETTING(bool, isNoWarningForDownloadCartoonInMobile, setNoWarningForDownloadCartoonInMobile,
        "IsNoWarningForDownloadCartoonInMobile", Soon)
#undef SETTING

// No settings.
QString getBundleClientVersion();
QString getConfigurePath(const QString& fileName); // of a configuration file that the application brings
QString getImagePath(const QString& imageName);
bool isBlankString(const QVariant& object); // nothing, "(null)", or a text of white space
bool isPunctuation(QChar character);        // Chinese, mostly
}
