/*
 * Waits for the desktop's secret store in a local event loop, which ends with the store's answer,
 * a timeout or the closing of a window. openSecrets first tries for 400 milliseconds without
 * showing anything. Only if that fails does it put up a window and a question and call openStore
 * again, now with true.
 */
#include "app/Start/SecretsAtStart.h"

#include "app/Common/UserRows.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "platform/core/Keychain.h"
#include "platform/services/DesktopSecrets.h"
#include "platform/ui/Look.h"

#include <QApplication>
#include <QEventLoop>
#include <QTimer>
#include <QWindow>

namespace {
constexpr int moment = 400, longestUnseen = 15'000; // milliseconds

bool areOpenWithin(int time) {
    Keychain::useStore(std::make_shared<DesktopSecrets>(), UserRows::isMadeUp);
    const AsyncTask<bool> opened = Keychain::openStore(false);
    QEventLoop waiting;
    opened.continueWith(&waiting, [&](const AsyncTask<bool>&) { waiting.quit(); });
    QTimer::singleShot(time, &waiting, &QEventLoop::quit);
    // Calling quit before exec has no effect, so a task that is already completed must not enter
    // the loop.
    if (!opened.isCompleted()) waiting.exec();
    return opened.result();
}
}

bool openSecrets(const Block& openWindow) {
    if (areOpenWithin(moment)) return true;
    const auto ground = make<UIWindow>();
    ground->setBackgroundColor(Look::surface());
    ground->makeKeyAndVisible();
    openWindow();

    QEventLoop waiting;
    bool isClosed = false;
    // Before the application runs, Qt doesn't tell of the last window that closes.
    for (const QWindow* window : QGuiApplication::topLevelWindows())
        QObject::connect(window, &QWindow::visibleChanged, &waiting, [&](bool isVisible) {
            isClosed = !isVisible;
            if (isClosed) waiting.quit();
        });
    const auto question =
        askInAlert(&waiting, "正在等待桌面的密钥环", "您的登录信息保存在密钥环中，解锁后会自动登录。",
                   {{"先不登录", [&] { waiting.quit(); }}});
    const AsyncTask<bool> opened = Keychain::openStore(true);
    opened.continueWith(&waiting, [&](const AsyncTask<bool>&) { waiting.quit(); });
    if (!opened.isCompleted()) waiting.exec();
    withdraw(question.get());
    // The store's own result isn't looked at: choosing not to sign in, or a store that stays shut,
    // also answers true.
    return !isClosed;
}

void openSecretsUnseen() { areOpenWithin(longestUnseen); }
