#include "platform/ui/input/WindowPlace.h"

#include "platform/core/UserDefaults.h"

#include <QGuiApplication>
#include <QScreen>
#include <QWidget>

namespace {
const QString placeKey = "WindowPlace";
constexpr int titleBar = 40; // the desktop puts it above the window

QSize wanted, fitted; // upright; what a small screen has made of the size isn't remembered

// The same shape, no larger than the room.
QSize sizeWithin(const QSize& size, const QSize& room) {
    const bool fits = size.width() <= room.width() && size.height() <= room.height();
    return fits ? size : size.scaled(room, Qt::KeepAspectRatio);
}
}

void WindowPlace::restore(QWidget& window) {
    const QVariantMap known = UserDefaults::standard().dictionary(placeKey);
    const QPoint corner(known["x"].toInt(), known["y"].toInt());
    const QScreen* screen = known.isEmpty() ? nullptr : QGuiApplication::screenAt(corner);
    const QRect room =
        (screen ? screen : QGuiApplication::primaryScreen())->availableGeometry().adjusted(0, titleBar, 0, 0);
    const QSize last(known["width"].toInt(), known["height"].toInt());
    const bool liesAcross = window.width() > window.height(); // the first page has turned the screen
    wanted = !last.isEmpty() ? last : liesAcross ? window.size().transposed() : window.size();
    const QSize size = sizeWithin(liesAcross ? wanted.transposed() : wanted, room.size());
    fitted = liesAcross ? size.transposed() : size;
    window.resize(size);
    const int lowest = room.bottom() + 1 - window.height() - known.value("frame", titleBar).toInt();
    if (screen)
        window.move(std::clamp(corner.x(), room.left(), room.right() + 1 - window.width()),
                    std::max(room.top() - titleBar, std::min(corner.y(), lowest)));
    if (known["isMaximized"].toBool()) window.setWindowState(Qt::WindowMaximized);
}

void WindowPlace::remember(const QWidget& window) {
    const QRect place = window.isMaximized() ? window.normalGeometry() : window.geometry();
    QSize size = place.size();
    if (size.width() > size.height()) size.transpose(); // the phone opens upright
    if (size == fitted) size = wanted;
    const QPoint corner = window.isMaximized() ? place.topLeft() : window.pos();
    UserDefaults::standard().set(placeKey,
                                 QVariantMap{{"x", corner.x()},
                                             {"y", corner.y()},
                                             {"width", size.width()},
                                             {"height", size.height()},
                                             {"frame", window.frameGeometry().height() - window.height()},
                                             {"isMaximized", window.isMaximized()}});
}
