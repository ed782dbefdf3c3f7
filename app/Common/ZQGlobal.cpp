/*
 * Carries out the settings that need more than a fixed key and a plain value: keys that depend on
 * the mode or the version, files kept by name, and guides that share a dictionary. They go through
 * stored and store, except for opening the last book, which is a view of the choice in
 * ZQBSUserDefaults. Resource paths and two text checks stand apart and store nothing.
 */
#include "app/Common/ZQGlobal.h"

#include "app/Common/ZQBSUserDefaults.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Bundle.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"

#include <QFileInfo>

namespace {
const QString guides = "showGuideView", declinedVersion = "nolongerRemindRateKey",
              putOffTime = "closeRemindRateKey", bookFile = "curBookPath", styleSheet = "cssFileName",
              resourceFolder = "Velmora.bundle";

// Day keeps the plain key: "ReaderBrightness" by day, "ReaderBrightnessNight" by night.
QString byMode(const QString& key, bool nightMode) { return nightMode ? key + "Night" : key; }
}

void ZQGlobal::store(const QString& key, const QVariant& value, Writing writing) {
    auto& defaults = UserDefaults::standard();
    if (defaults.object(key) != value) defaults.set(key, value);
    // Synchronizes even when the value was unchanged, since an earlier write with Soon may still
    // be waiting.
    if (writing == AtOnce) defaults.synchronize();
}

// The version is itself the key, so a build with a new version starts out as not opened.
bool ZQGlobal::hasOpenCurrentVersion() { return stored<bool>(getBundleClientVersion()); }
void ZQGlobal::setOpenCurrentVersion(bool isOpen) { store(getBundleClientVersion(), isOpen, AtOnce); }

QString ZQGlobal::noLongerRateVersion() { return stored<QString>(declinedVersion); }
void ZQGlobal::setNoLongerRateOnCurrentVersion() { store(declinedVersion, getBundleClientVersion(), AtOnce); }

double ZQGlobal::closeRemindRateTime() { return stored<double>(putOffTime, -1); }
void ZQGlobal::setCloseRemindRateTime() { store(putOffTime, secondsSince1970(), Soon); }

float ZQGlobal::getReaderBrightness(bool nightMode) {
    return stored<float>(byMode("ReaderBrightness", nightMode));
}
void ZQGlobal::setReaderBrightness(float brightness, bool nightMode) {
    store(byMode("ReaderBrightness", nightMode), brightness, AtOnce);
}

qint64 ZQGlobal::getReaderBackgroundIndex(bool nightMode) {
    return stored<qint64>(byMode("ReaderBackgroundIndex", nightMode));
}
void ZQGlobal::setReaderBackgroundIndex(qint64 index, bool nightMode) {
    store(byMode("ReaderBackgroundIndex", nightMode), index, AtOnce);
}

QString ZQGlobal::getCurrentBookFile() {
    const QString name = stored<QString>(bookFile);
    if (name.isEmpty()) return {};
    // The ending alone picks the folder: "a.pdf" is looked for among the imported PDF books, and a
    // name with neither ending among the corporation's. The file's existence isn't checked.
    const QString folder = name.endsWith(".txt")   ? ZQSandbox::importedTxtBooksDirectory()
                           : name.endsWith(".pdf") ? ZQSandbox::importedPDFBooksDirectory()
                                                   : ZQSandbox::zqCorporationBooksDirectory();
    return folder + '/' + name;
}
void ZQGlobal::setCurrentBookFile(const QString& path) {
    // Only the last part of the path is kept, so an empty path clears the current book.
    store(bookFile, QFileInfo(path).fileName(), AtOnce);
}

QString ZQGlobal::getCssFileName() {
    const QString name = stored<QString>(styleSheet);
    return name.isEmpty() ? QString() : ZQSandbox::cssFilesDirectory() + '/' + name;
}
void ZQGlobal::setCssFileName(const QString& name) { store(styleSheet, name, AtOnce); }

bool ZQGlobal::isAutoOpenLastReadBookOn() {
    return ZQBSUserDefaults::currentWhereToGoSetting() == ZQBSUserDefaults::LastReadBook;
}
// Switching off chooses the shelf explicitly; it does not return to Anywhere.
void ZQGlobal::setIsAutoOpenLastReadBookOn(bool isOn) {
    isOn ? ZQBSUserDefaults::setWhereToGoSettingLastReadBook()
         : ZQBSUserDefaults::setWhereToGoSettingBookShelf();
}

bool ZQGlobal::hasShownGuide(const QString& name) { return stored<QVariantMap>(guides).value(name).toBool(); }
void ZQGlobal::setHasShownGuide(const QString& name, bool isShown) {
    // The whole dictionary is read, changed and written back, so that the other guides keep their
    // marks.
    QVariantMap shown = stored<QVariantMap>(guides);
    shown[name] = isShown;
    store(guides, shown, AtOnce);
}

// The marks for the font download tip, the two gestures and the isFirst settings are not touched.
void ZQGlobal::resetAllGuide() {
    setHasOpenNewReader(false);
    setIsAlreadyShowCategoryTip(false);
    setIsAlreadyShowBrightnessTip(false);
    setIsAlreadyShowSettingTip(false);
    setIsAlreadyShowDoLineTip(false);
    setIsAlreadyShowTTSTip(false);
    setHasShowRechargeLeadView(false);
    setHasShowShakeLeadView(false);
    setHasShowSearchBarGuideView(false);
    setHasShowMainPageGuideView(false);
    setHasShowUserCenterGuide(false);
    setHasShowHomeGuideView(false);
    // Posted after the home guide's mark is cleared, so that a receiver which checks the mark
    // finds the guide due.
    NotificationCenter::shared().post(HomeShowGuideNotification);
    setHasShowCloudShelfGuideView(false);
    setHasShowBookFriendGuideView(false);
    setHasShowAnswerGuideView(false);
}

QString ZQGlobal::getBundleClientVersion() { return Bundle::buildVersion(); }

QString ZQGlobal::getConfigurePath(const QString& fileName) {
    return Bundle::path() + '/' + resourceFolder + "/Configs/" + fileName;
}

// Answers an address with the bundle scheme, where getConfigurePath answers a file path.
QString ZQGlobal::getImagePath(const QString& imageName) {
    return "bundle://" + resourceFolder + "/Images/" + imageName;
}

bool ZQGlobal::isBlankString(const QVariant& object) {
    if (object.isNull()) return true;
    // A value of another type is not blank, not even the number 0.
    if (object.typeId() != QMetaType::QString) return false;
    const QString text = object.toString();
    // "(null)" has to match exactly, while white space is trimmed first: "  " is blank, " (null)"
    // is not.
    return text == "(null)" || text.trimmed().isEmpty();
}

bool ZQGlobal::isPunctuation(QChar character) {
    // The plain space and the full-width one count as well; the ASCII comma and full stop do not.
    return QStringLiteral(" ·×—‘’“”…　、。《》『』【】！（），：；？").contains(character);
}
