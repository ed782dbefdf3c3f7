/*
 * Starts the program with the web engine and joins it by a socket pair for messages and a memory
 * file for frames. Each page registers a listener under a number, by which arriving messages find
 * it. When the socket closes, the pages still open get Crashed, and the next call of shared starts
 * another program.
 */
#include "platform/ui/web/WebHost.h"

#include "platform/core/DeepStacks.h"
#include "platform/core/Log.h"

#include <QCoreApplication>

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

std::shared_ptr<WebHost>& currentHost() {
    static auto* host = new std::shared_ptr<WebHost>; // views may outlive the program's last line
    return *host;
}

}

std::shared_ptr<WebHost> WebHost::shared() {
    // Deleted later, since ended lets go of the host while still running in it.
    if (!currentHost()) currentHost().reset(new WebHost, [](WebHost* host) { host->deleteLater(); });
    return currentHost();
}

qint64 WebHost::runningProcess() { return currentHost() ? currentHost()->process.processId() : 0; }

WebHost::WebHost() : memory_(memfd_create("web frames", MFD_CLOEXEC | MFD_ALLOW_SEALING)) {
    // The file may grow for further pages but not shrink: touching a mapping past its end would
    // kill the program.
    fcntl(memory_, F_ADD_SEALS, F_SEAL_SHRINK);
    int ends[2] = {-1, -1};
    socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends);
    channel_ = std::make_unique<WebChannel>(ends[0]);
    channel_->closed = [this] { ended(); };
    channel_->received = [this](const WebMessage& message) {
        if (message.kind == WebMessage::Unprotected)
            LogWarning("web pages run without a sandbox: the system lets the web engine have none");
        // The copy survives a listener that closes its own page. Messages for a closed page find
        // none and are dropped.
        if (const Listener listener = listeners.value(message.page)) listener(message);
    };

    // What the engine writes may name addresses, and those may hold a token.
    process.setStandardOutputFile(QProcess::nullDevice());
    process.setStandardErrorFile(QProcess::nullDevice());
    // Runs in the child alone, so that other programs started here don't inherit the two
    // descriptors.
    process.setChildProcessModifier([socket = ends[1], memory = memory_] {
        fcntl(socket, F_SETFD, 0);
        fcntl(memory, F_SETFD, 0);
        useUsualStacks(); // they count against its memory
    });
    process.start(QCoreApplication::applicationDirPath() + "/webhost",
                  {QString::number(ends[1]), QString::number(memory_)});
    ::close(ends[1]);
}

WebHost::~WebHost() {
    process.kill();
    process.waitForFinished();
    ::close(memory_);
}

int WebHost::open(const Listener& listener) {
    listeners.insert(++lastPage, listener);
    // Has to come before WebFrames touches the page's range. Numbers aren't used again: page 3
    // makes the file 256 MiB long.
    if (ftruncate(memory_, WebFrames::endOf(lastPage)) != 0) LogWarning("no memory for a web page's frames");
    return lastPage;
}

void WebHost::close(int page) {
    listeners.remove(page);
    channel_->send({WebMessage::Close, page});
}

void WebHost::ended() {
    LogWarning("the web host has ended");
    // Comes first, so that a listener that opens a page on Crashed gets a new host.
    if (currentHost().get() == this) currentHost().reset();
    // The keys are a copy, as listeners may close pages meanwhile.
    for (const int page : listeners.keys())
        channel_->received({WebMessage::Crashed, page});
}
