/*
 * Asks the X11 clipboard manager to save what this program has copied, and waits for its answer.
 * The request names a small window made for it; the manager then fetches the data from Qt's
 * clipboard while a local event loop runs. The filter ends that loop at the manager's notice, or
 * else a timer does after a second. The application object and its clipboard must still be alive.
 */
#include "platform/ui/text/CopiedText.h"

#include <QAbstractNativeEventFilter>
#include <QClipboard>
#include <QEventLoop>
#include <QGuiApplication>
#include <QTimer>

#include <xcb/xcb.h>

#include <cstdlib>
#include <memory>

namespace {
constexpr int managersPatience = 1000; // milliseconds

// xcb hands out replies that the caller must free. A failed request gives null, and then nothing
// is freed.
template <typename Reply>
std::unique_ptr<Reply, decltype(&std::free)> owned(Reply* reply) {
    return {reply, &std::free};
}

xcb_atom_t atomNamed(xcb_connection_t* display, const QByteArray& name) {
    const auto cookie = xcb_intern_atom(display, false, uint16_t(name.size()), name.constData());
    const auto reply = owned(xcb_intern_atom_reply(display, cookie, nullptr));
    return reply ? reply->atom : xcb_atom_t(XCB_ATOM_NONE);
}

// Ends the loop when the manager says that it is done. Until then the loop gives it what it asks for.
class ManagersAnswer : public QAbstractNativeEventFilter {
public:
    ManagersAnswer(xcb_atom_t manager, QEventLoop& waiting) : manager(manager), waiting(waiting) {
        qGuiApp->installNativeEventFilter(this);
    }

    bool nativeEventFilter(const QByteArray&, void* message, qintptr*) override {
        const auto* event = static_cast<xcb_generic_event_t*>(message);
        // The top bit marks an event sent by another client, as this answer is: 0x9f becomes 31,
        // the selection notice.
        if ((event->response_type & 0x7f) != XCB_SELECTION_NOTIFY) return false;
        // Notices about other selections go on to Qt.
        if (reinterpret_cast<const xcb_selection_notify_event_t*>(event)->selection != manager) return false;
        waiting.quit();
        return true;
    }

private:
    const xcb_atom_t manager;
    QEventLoop& waiting;
};
}

// Wayland's desktops take a copy at once, or none.
void handCopiedToDesktop() {
    const auto* x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    // Another program may have copied since; then nothing here needs saving.
    if (!x11 || !QGuiApplication::clipboard()->ownsClipboard()) return;
    xcb_connection_t* display = x11->connection();
    const xcb_atom_t manager = atomNamed(display, "CLIPBOARD_MANAGER");
    const auto owner =
        owned(xcb_get_selection_owner_reply(display, xcb_get_selection_owner(display, manager), nullptr));
    if (!owner || owner->owner == XCB_WINDOW_NONE) return;

    const xcb_screen_t* screen = xcb_setup_roots_iterator(xcb_get_setup(display)).data;
    const xcb_window_t asking = xcb_generate_id(display);
    xcb_create_window(display, XCB_COPY_FROM_PARENT, asking, screen->root, 0, 0, 1, 1, 0,
                      XCB_WINDOW_CLASS_INPUT_ONLY, XCB_COPY_FROM_PARENT, 0, nullptr);
    xcb_convert_selection(display, asking, manager, atomNamed(display, "SAVE_TARGETS"),
                          atomNamed(display, "VELMORA_COPIED"), XCB_CURRENT_TIME);
    xcb_flush(display);
    QEventLoop waiting;
    // Made after the loop it refers to, and so destroyed before it. A refusal arrives as the same
    // kind of notice and ends the wait too.
    const ManagersAnswer answer(manager, waiting);
    QTimer::singleShot(managersPatience, &waiting, &QEventLoop::quit);
    waiting.exec(QEventLoop::ExcludeUserInputEvents);
}
