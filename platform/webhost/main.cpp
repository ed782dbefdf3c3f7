#include "platform/webhost/HostedPage.h"
#include "platform/webhost/Profile.h"

#include <QApplication>

#include <fcntl.h>
#include <grp.h>
#include <sched.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// The engine shows pages from anywhere, and its sandbox refuses root.
bool becomeOrdinary() {
    constexpr uid_t nobody = 65534;
    if (geteuid() != 0) return true;
    if (setgroups(0, nullptr) || setgid(nobody) || setuid(nobody)) return false;
    prctl(PR_SET_DUMPABLE, 1); // or the sandbox could not set up its name space
    return true;
}

// The sandbox needs a name space of its own.
bool canSandbox() {
    const pid_t probe = fork();
    if (probe == 0) _exit(unshare(CLONE_NEWUSER) == 0 ? 0 : 1);
    int status = 1;
    waitpid(probe, &status, 0);
    return status == 0;
}

// Of each of the engine's processes. A page without an end would take all that the machine has; this way it
// ends like one that has crashed.
void limitMemory() {
    constexpr rlim_t most = rlim_t(1536) << 20;
    const rlimit limit{most, most};
    setrlimit(RLIMIT_DATA, &limit);
}

void chooseSettings(bool isSandboxed) {
    QByteArray flags = "--disable-gpu --touch-events=enabled --lang=zh-CN --allow-pre-commit-input";
    // A page's address may hold a token: other hosts learn no more than its host, whatever the page asks for.
    flags += " --enable-features=CapReferrerToOriginOnCrossOrigin";
    // It would tell scripts the whole addresses of earlier pages. Newer engines can't leave it out
    // (Document.cpp).
    flags += " --disable-blink-features=NavigationApi";
    if (!isSandboxed) flags += " --no-sandbox";
    qputenv("QTWEBENGINE_CHROMIUM_FLAGS", flags);
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_QUICK_BACKEND", "software");
    qputenv("QT_SCALE_FACTOR", QByteArray::number(WebFrames::scale));
}
}

// webhost SOCKET MEMORY: two descriptors that the application has left open. Ends when the socket does.
int main(int count, char** arguments) {
    if (count != 3) return 2;
    const int socket = atoi(arguments[1]), memory = atoi(arguments[2]);
    for (const int descriptor : {socket, memory})
        fcntl(descriptor, F_SETFD, FD_CLOEXEC);

    if (!becomeOrdinary()) return 1;
    limitMemory();
    const bool isSandboxed = canSandbox();
    chooseSettings(isSandboxed);
    Profile::registerSchemes();
    QApplication application(count, arguments);
    application.setQuitOnLastWindowClosed(false);

    Profile profile;
    WebChannel channel(socket);
    if (!isSandboxed) channel.send({WebMessage::Unprotected, 0});
    std::map<int, std::unique_ptr<HostedPage>> pages;
    channel.closed = [] { _exit(0); }; // nothing is kept, so there is nothing to put away
    channel.received = [&](const WebMessage& message) {
        if (message.kind == WebMessage::Close) return void(pages.erase(message.page));
        auto& page = pages[message.page];
        if (!page) page = std::make_unique<HostedPage>(message.page, profile, channel, memory);
        page->receive(message);
    };
    return application.exec();
}
