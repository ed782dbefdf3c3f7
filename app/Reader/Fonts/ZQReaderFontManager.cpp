/*
 * Keeps the reader's list of fonts, gets missing ones from the system and stores them as files. A
 * new manager first sees to the preset font, then loads the list, corrects each state by the files
 * on the disk and checks the chosen index. A download goes from downloadFont through matchFont, if
 * the system lacks the font, to saveFontToFile on a background queue, and ends in finishDownload
 * on the main one. That last step starts the next automatic download, so the downloading flag has
 * to be cleared there first.
 */
#include "app/Reader/Fonts/ZQReaderFontManager.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Fonts/FontData.h"
#include "app/Reader/Notifications.h"
#include "platform/core/Bundle.h"
#include "platform/core/DiskWrites.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Queue.h"
#include "platform/core/network/Reachability.h"
#include "platform/services/LocalNotifications.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/text/FontFiles.h"

#include <QFile>

#include <mutex>

namespace {
const QString presetFontName = "FZLTHK--GBK1-0";
const QString englishFontName = "Times New Roman";

QString fontListCachedPath() { return ZQReaderFont::pathInFontFolder("fontList"); }

QList<Ref<ZQReaderFont>> loadArchivedFonts() {
    if (!QFile::exists(fontListCachedPath())) return {};
    QList<Ref<ZQReaderFont>> fonts;
    for (const QVariant& archive : PropertyList::readFile(fontListCachedPath()).toList())
        fonts << ZQReaderFont::fontWithArchive(archive.toMap());
    return fonts;
}

// Entries get no state here; loadFontList sets it right after, from the files.
QList<Ref<ZQReaderFont>> loadFontsListFromPlist() {
    QList<Ref<ZQReaderFont>> fonts;
    for (const QVariant& item : Bundle::propertyList("ReaderFont_iOS7").toList()) {
        const QVariantMap entry = item.toMap();
        const auto font = make<ZQReaderFont>();
        font->displayFontName = entry["FontName"].toString();
        font->fontName = entry["PostScript"].toString();
        font->fontSizeStr = entry["FontSize"].toString();
        fonts << font;
    }
    return fonts;
}

// The list may be older than the folder, as after a crash: the files have the last word.
int stateAtLaunch(const ZQReaderFont& font) {
    // A font saved as downloaded whose file is gone becomes not downloaded, while one saved as
    // downloading without a file becomes interrupted. Both count as missing, so both can be
    // fetched again.
    if (QFile::exists(font.fontFilePath())) return ZQFontStateDownloaded;
    const bool wasBegun =
        font.fontState() == ZQFontStateDownloading || font.fontState() == ZQFontStateInterrupted;
    return wasBegun ? ZQFontStateInterrupted : ZQFontStateNotDownloaded;
}

// No tables means that the system doesn't have the font; the callers tell that from data by the
// empty optional.
std::optional<QByteArray> dataOfFont(const SystemFonts& systemFonts, const QString& fontName) {
    const auto tables = systemFonts.tablesOfFont(fontName);
    return tables.isEmpty() ? std::nullopt : std::optional(fontDataForTables(tables));
}

bool saveFont(const SystemFonts& systemFonts, const QString& fontName, const QString& path) {
    const auto data = dataOfFont(systemFonts, fontName);
    return data && !path.isEmpty() && Files::writeAtomically(path, *data);
}

// --- the fonts that no book does without

// Stands beside a font until that lies on the disk.
QString unsureMarkOf(const QString& path) { return path + ".unsure"; }

// The font can be read at once, and nobody waits for the disk.
bool saveWithoutWaiting(const QString& path, const QByteArray& data) {
    // The mark has to be written before the font. If the power fails in between, a mark without a
    // font does no harm, but a torn font without a mark would pass for a whole one at the next
    // launch.
    const QString mark = unsureMarkOf(path);
    if (!Files::writeWithoutWaiting(mark, {}) || !Files::writeWithoutWaiting(path, data)) return false;
    Queue::background().async([=] {
        // If the wait fails the mark stays, and the next launch removes the font and writes it
        // anew.
        if (DiskWrites::awaitFile(path)) QFile::remove(mark);
    });
    return true;
}

// From any thread; who comes while the file is being written waits for that. An application that brings no
// file of the font takes the system's.
void provideFont(const SystemFonts& systemFonts, const QString& fontName, const QString& bundledName = {}) {
    // One lock for all fonts: the launch task and a manager's constructor may ask for the same
    // file at once. The second waits, then finds the file and returns.
    static std::mutex writing;
    const std::lock_guard lock(writing);
    const QString path = ZQReaderFont::pathInFontFolder(fontName);
    if (QFile::exists(path)) return;
    // Without the preset font's file the saved list is dropped too, so that loadFontList starts
    // again from the bundled one. This works only because the constructor calls handlePresetFont
    // before it loads the list.
    if (fontName == presetFontName) QFile::remove(fontListCachedPath());
    const QString bundled = bundledName.isEmpty() ? QString() : Bundle::pathForResource(bundledName);
    auto data = bundled.isEmpty() ? std::nullopt : Files::read(bundled);
    // Reached when no bundled name was given, when the bundle lacks the file, or when it can't be
    // read.
    if (!data) data = dataOfFont(systemFonts, fontName);
    if (!data || !saveWithoutWaiting(path, *data)) LogWarning("there is no file of the font %1", fontName);
}

void handlePresetFont(const SystemFonts& systemFonts) {
    provideFont(systemFonts, presetFontName, "FZLTHK.TTF");
}

// The machine has lost its power before they lay on the disk.
void removeTornFonts() {
    for (const QString& fontName : {presetFontName, englishFontName}) {
        const QString path = ZQReaderFont::pathInFontFolder(fontName);
        // The mark itself may stay: provideFont writes it again along with the font, and it is
        // removed once that is on the disk.
        if (QFile::exists(unsureMarkOf(path))) QFile::remove(path);
    }
}

void notifyFontDownloaded(ZQReaderFont& font) {
    LocalNotifications::presentNow(
        QString("字体“%1”已下载完毕。您可到“设置-其他更多设置-字体”页面更换。").arg(font.displayFontName),
        "View Details");
    // The value under "fontName" is the display name here; an observer that needs the PostScript
    // name takes it from the font, which is passed as the sender.
    NotificationCenter::shared().post(kFontDidFinishDownloading, &font, {{"fontName", font.displayFontName}});
}
}

ZQReaderFontManager& ZQReaderFontManager::sharedManager() {
    static const auto manager = make<ZQReaderFontManager>(SystemFonts::shared());
    return *manager;
}

void ZQReaderFontManager::prepareAtLaunch() {
    // Must run before the background task, since provideFont leaves an existing file alone, even a
    // torn one.
    removeTornFonts();
    Queue::background().async([] {
        handlePresetFont(SystemFonts::shared());
        provideFont(SystemFonts::shared(), englishFontName);
    });
    // Only here does the launch create the shared manager, and with it load the list; otherwise
    // that waits until somebody asks for it.
    if (ZQGlobal::shouldAutoDownloadFont()) sharedManager().checkIfNeedStartAutoDownloadTask();
}

ZQReaderFontManager::ZQReaderFontManager(SystemFonts& systemFonts) : systemFonts(systemFonts) {
    // The order matters: the preset file must exist before the states are read from the disk, and
    // the states must be right before the chosen index is judged by them.
    handlePresetFont(systemFonts);
    loadFontList();
    fallBackToPresetFont();
    registObserver();
}

void ZQReaderFontManager::loadFontList() {
    fonts_ = loadArchivedFonts();
    // An empty list counts as none: at the first start, after the preset font was lost, or when
    // the saved list yields nothing.
    if (fonts_.isEmpty()) fonts_ = loadFontsListFromPlist();
    for (const auto& font : fonts_) {
        font->setFontState(stateAtLaunch(*font));
        // Registration isn't part of the saved list, so it is done again for every font file each
        // time the list is loaded.
        if (font->fontState() == ZQFontStateDownloaded)
            FontFiles::registerFont(font->fontName, font->fontFilePath());
    }
}

// The user's choice stays for as long as its file is there.
void ZQReaderFontManager::fallBackToPresetFont() {
    // An index outside the list gives null here, and so falls back like a font whose file is gone.
    const auto chosen = fonts_.value(ZQGlobal::getReaderFontIndex());
    if (!chosen || chosen->fontState() != ZQFontStateDownloaded)
        ZQGlobal::setReaderFontIndex(presetFontIndex);
}

void ZQReaderFontManager::registObserver() {
    NotificationCenter::shared().addObserver(this, UIApplicationDidEnterBackgroundNotification,
                                             [this](const Notification&) { saveFontListToFile(); });
    // A change of network may bring Wi-Fi, which lets a waiting automatic download go on.
    connect(&Reachability::shared(), &Reachability::changed, this,
            &ZQReaderFontManager::checkAutoDownloadTask);
}

Ref<ZQReaderFont> ZQReaderFontManager::currentFont() const {
    return fonts_.value(ZQGlobal::getReaderFontIndex(), fonts_.value(presetFontIndex));
}

QStringList ZQReaderFontManager::downloadedFontFiles() const {
    QStringList files;
    for (const auto& font : fonts_)
        if (font->fontState() == ZQFontStateDownloaded) files << font->fontFilePath();
    return files;
}

// The path comes back even if the file could not be written, so a caller can't take it as proof
// that the file exists.
QString ZQReaderFontManager::englishFontFile() const {
    provideFont(systemFonts, englishFontName);
    return ZQReaderFont::pathInFontFolder(englishFontName);
}

void ZQReaderFontManager::saveFontListToFile() const {
    QVariantList archives;
    for (const auto& font : fonts_)
        archives << font->archive();
    PropertyList::writeFile(fontListCachedPath(), archives);
}

bool ZQReaderFontManager::saveSystemFont(const QString& fontName, const QString& path) const {
    return saveFont(systemFonts, fontName, path);
}

// A download runs from here until its file is written, so that a second tap can't start it twice.
void ZQReaderFontManager::downloadFont(const Ref<ZQReaderFont>& font) {
    downloading = true;
    // A font that the system already has needs no matching, only a copy in a file; its state then
    // goes straight to downloaded.
    systemFonts.hasFont(font->fontName) ? saveFontToFile(font) : matchFont(font);
}

void ZQReaderFontManager::matchFont(const Ref<ZQReaderFont>& font) {
    // The flag is shared because the closure is copied for each report. A failure is only noted,
    // and DidFinish, which follows it, ends the download once: after DidFail it leads to
    // finishDownload(font, false), otherwise to saving.
    const auto step = [this, font, failed = std::make_shared<bool>()](SystemFonts::MatchingState state,
                                                                      double percentage) {
        switch (state) {
        case SystemFonts::DidBegin:
        case SystemFonts::WillBeginDownloading:
            return font->setFontState(ZQFontStateDownloading);
        case SystemFonts::Downloading:
            // The system counts to 100, the font to 1: 45 becomes 0.45.
            return font->setDownloadProgress(percentage / 100);
        case SystemFonts::DidFail:
            *failed = true;
            return;
        case SystemFonts::DidFinish:
            return *failed ? finishDownload(font, false) : saveFontToFile(font);
        }
    };
    // Reports are passed on to the main queue, because fonts may change only there.
    systemFonts.matchFont(font->fontName, [owner = Context(this), step](auto state, double percentage) {
        mainQueue(owner, [=] { step(state, percentage); });
    });
}

void ZQReaderFontManager::saveFontToFile(const Ref<ZQReaderFont>& font) {
    // Name and path are read before the task starts, so the background thread doesn't touch the
    // font's fields while the main thread may change them.
    Queue::background().async([this, owner = Context(this), &source = systemFonts, font,
                               name = font->fontName, path = font->fontFilePath()] {
        const bool isSaved = saveFont(source, name, path);
        mainQueue(owner, [this, font, isSaved] { finishDownload(font, isSaved); });
    });
}

void ZQReaderFontManager::finishDownload(const Ref<ZQReaderFont>& font, bool isSaved) {
    downloading = false;
    // The automatic run doesn't go on from here. An interrupted font counts as missing, so it
    // would be picked again at once, over and over while the failure lasts; a change of network or
    // a later success takes up the run again.
    if (!isSaved) return font->setFontState(ZQFontStateInterrupted);
    // Registered before the state changes, so that whoever observes the state can use the font at
    // once.
    FontFiles::registerFont(font->fontName, font->fontFilePath());
    font->setFontState(ZQFontStateDownloaded);
    notifyFontDownloaded(*font);
    checkAutoDownloadTask();
}

void ZQReaderFontManager::checkIfNeedStartAutoDownloadTask() {
    if (ZQGlobal::shouldAutoDownloadFont()) startAutoDownloadTask();
}

void ZQReaderFontManager::startAutoDownloadTask() {
    // The exchange lets only the first call through. From then on finished downloads and network
    // changes keep the run going.
    if (!std::exchange(autoDownload, true)) checkAutoDownloadTask();
}

void ZQReaderFontManager::checkAutoDownloadTask() {
    // The downloading flag also holds for a font that the user tapped, so the automatic run waits
    // for that one to end.
    if (!autoDownload || downloading || Reachability::shared().network() != Reachability::WiFi) return;
    // No queue is kept: the list is searched from the front each time, so a font fetched by hand
    // meanwhile is simply passed over.
    const auto missing = std::ranges::find_if(fonts_, [](const auto& font) { return font->isMissing(); });
    if (missing != fonts_.end()) downloadFont(*missing);
}

#include "moc_ZQReaderFontManager.cpp"
