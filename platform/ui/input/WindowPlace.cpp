#include "platform/ui/input/WindowPlace.h"

#include "platform/core/UserDefaults.h"

#include <QGuiApplication>
#include <QScreen>
#include <QWidget>

namespace {
const QString placeKey = "WindowPlace";
constexpr int titleBar = 40; // the desktop puts it above the window

QSize wanted, fitted; // upright; what a small screen has made of the size isn't remembered

QRect unturned, turned; // where the last turn has taken the window from, and to

// Desktops may put a window some points beside the place that it asked for.
bool isWhereItTurned(const QWidget& window) {
    return window.size() == turned.size() && (window.pos() - turned.topLeft()).manhattanLength() < 50;
}

QRect roomOn(const QScreen& screen) { return screen.availableGeometry().adjusted(0, titleBar, 0, 0); }

QSize frameOf(const QWidget& window) { return window.frameGeometry().size() - window.size(); }

// Where its frame begins.
QPoint within(const QRect& room, const QPoint& corner, const QSize& size, const QSize& frame) {
    const int lowest = room.bottom() + 1 - size.height() - frame.height();
    const int rightmost = room.right() + 1 - size.width() - frame.width();
    return {std::max(room.left(), std::min(corner.x(), rightmost)),
            std::max(room.top() - titleBar, std::min(corner.y(), lowest))};
}

// The same shape, no larger than the room.
QSize sizeWithin(const QSize& size, const QSize& room) {
    const bool fits = size.width() <= room.width() && size.height() <= room.height();
    return fits ? size : size.scaled(room, Qt::KeepAspectRatio);
}
}

void WindowPlace::restore(QWidget& window) {
    const QVariantMap known = UserDefaults::standard().dictionary(placeKey);
    const QPoint corner(known["x"].toInt(), known["y"].toInt());
    const QScreen* screen = known.contains("x") ? QGuiApplication::screenAt(corner) : nullptr;
    const QRect room = roomOn(screen ? *screen : *QGuiApplication::primaryScreen());
    const QSize last(known["width"].toInt(), known["height"].toInt());
    const bool liesAcross = window.width() > window.height(); // the first page has turned the screen
    wanted = !last.isEmpty() ? last : liesAcross ? window.size().transposed() : window.size();
    const QSize size = sizeWithin(liesAcross ? wanted.transposed() : wanted, room.size());
    window.resize(size);
    fitted = liesAcross ? window.size().transposed() : window.size(); // maybe its smallest
    if (screen) window.move(within(room, corner, size, {0, known.value("frame", titleBar).toInt()}));
    if (known["isMaximized"].toBool()) window.setWindowState(Qt::WindowMaximized);
}

void WindowPlace::turn(QWidget& window) {
    const QRect before(window.pos(), window.size());
    if (isWhereItTurned(window)) {
        turned = unturned;
    } else {
        const QRect room = roomOn(*window.screen());
        const QSize size = sizeWithin(before.size().transposed(), room.size());
        turned = {within(room, before.topLeft(), size, frameOf(window)), size};
    }
    unturned = before;
    window.resize(turned.size());
    window.move(turned.topLeft());
}

void WindowPlace::remember(const QWidget& window) {
    const QRect place = window.isMaximized() ? window.normalGeometry() : window.geometry();
    QSize size = place.size();
    QPoint corner = window.isMaximized() ? place.topLeft() : window.pos();
    if (size.width() > size.height()) { // the phone opens upright
        size = isWhereItTurned(window) ? unturned.size() : size.transposed();
        if (isWhereItTurned(window)) corner = unturned.topLeft();
    }
    if (size == fitted) size = wanted;
    QVariantMap known = UserDefaults::standard().dictionary(placeKey);
    known.insert({{"width", size.width()}, {"height", size.height()}, {"isMaximized", window.isMaximized()}});
    if (!QGuiApplication::platformName().startsWith("wayland")) // which tells no window where it is
        known.insert({{"x", corner.x()}, {"y", corner.y()}, {"frame", frameOf(window).height()}});
    UserDefaults::standard().set(placeKey, known);
}
