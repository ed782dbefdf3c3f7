/*
 * Puts the current item on the session bus as an MPRIS player and passes the desktop's commands
 * back to the item's remoteControl. One QObject carries two adaptors, one for the program and one
 * for its controls, and lives as long as the process. The first item registers the object and a
 * service name, later ones only update and announce the properties, and no item takes both away
 * again. An empty service name means that nothing is registered.
 */
#include "platform/services/sound/DesktopPlayer.h"

#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"

#include <QCoreApplication>
#include <QDBusAbstractAdaptor>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QDir>
#include <QUrl>

namespace {
const QString playerPath = "/org/mpris/MediaPlayer2", playerFace = "org.mpris.MediaPlayer2.Player";
// Pixels of the longer side; larger covers are scaled down before they are saved.
constexpr int coverSide = 512;

// The player as a program.
class PlayerProgram : public QDBusAbstractAdaptor {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.mpris.MediaPlayer2")
    Q_PROPERTY(bool CanQuit READ cannot)
    Q_PROPERTY(bool CanRaise READ cannot)
    Q_PROPERTY(bool HasTrackList READ cannot)
    Q_PROPERTY(QString Identity READ name)
    Q_PROPERTY(QStringList SupportedUriSchemes READ nothing)
    Q_PROPERTY(QStringList SupportedMimeTypes READ nothing)
public:
    explicit PlayerProgram(QObject* player) : QDBusAbstractAdaptor(player) {}

    bool cannot() const { return false; }
    QString name() const { return QCoreApplication::applicationName(); }
    QStringList nothing() const { return {}; }
    // MPRIS wants these two methods to exist; CanRaise and CanQuit say that they do nothing.
    Q_SLOT void Raise() {}
    Q_SLOT void Quit() {}
};

// Answers property reads from what show() stored last, and turns the method calls of the bus into
// commands. Seeking is declared impossible, so the position stays 0 and the seeking methods are
// empty.
class PlayerControls : public QDBusAbstractAdaptor {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.mpris.MediaPlayer2.Player")
    Q_PROPERTY(QString PlaybackStatus READ status)
    Q_PROPERTY(double Rate READ usual)
    Q_PROPERTY(double MinimumRate READ usual)
    Q_PROPERTY(double MaximumRate READ usual)
    Q_PROPERTY(double Volume READ usual)
    Q_PROPERTY(qlonglong Position READ position)
    Q_PROPERTY(QVariantMap Metadata READ metadata)
    Q_PROPERTY(bool CanGoNext READ can)
    Q_PROPERTY(bool CanGoPrevious READ can)
    Q_PROPERTY(bool CanPlay READ can)
    Q_PROPERTY(bool CanPause READ can)
    Q_PROPERTY(bool CanSeek READ cannot)
    Q_PROPERTY(bool CanControl READ can)
public:
    explicit PlayerControls(QObject* player) : QDBusAbstractAdaptor(player) {}

    void show(const AudioSession::NowPlaying& item, bool isPlaying);

    QString status() const { return playing ? "Playing" : "Paused"; }
    double usual() const { return 1; }
    qlonglong position() const { return 0; }
    QVariantMap metadata() const { return item; }
    bool can() const { return true; }
    bool cannot() const { return false; }

    Q_SLOT void Play() { hand(AudioSession::Play); }
    Q_SLOT void Pause() { hand(AudioSession::Pause); }
    Q_SLOT void PlayPause() { hand(AudioSession::TogglePlayPause); }
    Q_SLOT void Stop() { hand(AudioSession::Stop); }
    Q_SLOT void Next() { hand(AudioSession::NextTrack); }
    Q_SLOT void Previous() { hand(AudioSession::PreviousTrack); }
    Q_SLOT void Seek(qlonglong) {}
    Q_SLOT void SetPosition(const QDBusObjectPath&, qlonglong) {}
    Q_SLOT void OpenUri(const QString&) {}

private:
    // Calls a copy, because the command may lead back to show(), which assigns remoteControl and
    // would destroy the function while it runs.
    void hand(AudioSession::Command command) {
        const auto control = remoteControl; // which it may end
        if (control) control(command);
    }
    QString fileOf(const QImage& cover);

    bool playing = false;
    QVariantMap item;
    std::function<void(AudioSession::Command)> remoteControl;
    qint64 shownCover = 0;
    int covers = 0;
    QString coverFile;
};

// Stores the new state before it sends the signal, so that a desktop that reads the properties in
// reply finds the same values.
void PlayerControls::show(const AudioSession::NowPlaying& now, bool isPlaying) {
    playing = isPlaying;
    remoteControl = now.remoteControl;
    // The track id is the same for every item. The artist is a list because the metadata format
    // has it so, and is left out when empty, as is the cover.
    item = {{"mpris:trackid", QVariant::fromValue(QDBusObjectPath("/com/velmora/track"))},
            {"xesam:title", now.title}};
    if (!now.artist.isEmpty()) item["xesam:artist"] = QStringList{now.artist};
    const QString cover = fileOf(now.artwork);
    if (!cover.isEmpty()) item["mpris:artUrl"] = QUrl::fromLocalFile(cover).toString();

    // Adaptors don't announce changed properties by themselves. Only these two are sent, as the
    // others are constant; the empty list at the end would name properties that changed without a
    // value.
    QDBusMessage change =
        QDBusMessage::createSignal(playerPath, "org.freedesktop.DBus.Properties", "PropertiesChanged");
    change.setArguments(
        {playerFace, QVariantMap{{"PlaybackStatus", status()}, {"Metadata", item}}, QStringList()});
    QDBusConnection::sessionBus().send(change);
}

// Desktops keep the picture of an address that they know.
QString PlayerControls::fileOf(const QImage& cover) {
    if (cover.isNull()) return {};
    // Copies of an image share their key, so a pause or a new title with the same cover doesn't
    // write the file again.
    if (cover.cacheKey() == shownCover) return coverFile;
    QFile::remove(coverFile);
    shownCover = cover.cacheKey();
    // Each new cover gets a new number, now-playing-1.png and then now-playing-2.png, so its
    // address is one the desktop hasn't seen.
    coverFile = QString("%1/now-playing-%2.png").arg(Sandbox::temporary()).arg(++covers);
    const bool isLarge = std::max(cover.width(), cover.height()) > coverSide;
    // A cover of 2048 x 1024 becomes 512 x 256.
    const QImage small =
        isLarge ? cover.scaled(coverSide, coverSide, Qt::KeepAspectRatio, Qt::SmoothTransformation) : cover;
    return small.save(coverFile) ? coverFile : QString();
}

// The adaptors are children of the object, which has to be declared, and so built, before the
// controls that are attached to it.
struct DesktopFace {
    QObject object;
    PlayerControls* controls = new PlayerControls(&object);
    QString service;

    DesktopFace() { new PlayerProgram(&object); }
};
}

void DesktopPlayer::show(const std::optional<AudioSession::NowPlaying>& item, bool isPlaying) {
    static auto& face = *new DesktopFace;
    QDBusConnection bus = QDBusConnection::sessionBus();
    // Without a session bus there is nobody to tell, and playing goes on without the desktop.
    if (!bus.isConnected()) return;
    if (item) {
        // Before the registration below, so the item is already there when the name appears on the
        // bus.
        face.controls->show(*item, isPlaying);
        if (!face.service.isEmpty()) return;
        // Several homes may run at once.
        face.service =
            QString("org.mpris.MediaPlayer2.velmora.instance%1").arg(QCoreApplication::applicationPid());
        // The object comes before the name, since desktops look at a player as soon as its name
        // turns up. Taking them away goes the other way round.
        bus.registerObject(playerPath, &face.object);
        if (!bus.registerService(face.service)) LogWarning("the desktop doesn't hear what is playing");
    } else if (!face.service.isEmpty()) {
        bus.unregisterService(std::exchange(face.service, {}));
        bus.unregisterObject(playerPath);
    }
}

#include "DesktopPlayer.moc"
