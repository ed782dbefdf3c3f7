/*
 * Carries a signal out of its handler into the event loop: the handler writes one byte into a
 * pipe, and a notifier at the other end calls leave.
 */
#include "platform/core/EndSignals.h"

#include <QSocketNotifier>

#include <csignal>
#include <fcntl.h>
#include <unistd.h>

namespace {
int endSignalPipe[2];
}

void onEndSignal(const std::function<void()>& leave) {
    if (::pipe2(endSignalPipe, O_CLOEXEC) != 0) return;
    auto* notifier = new QSocketNotifier(endSignalPipe[0], QSocketNotifier::Read);
    QObject::connect(notifier, &QSocketNotifier::activated, notifier, [notifier, leave] {
        // The byte is never read, so the pipe stays readable and the notifier would fire again and
        // again.
        notifier->setEnabled(false);
        leave();
    });
    struct sigaction first {};
    // SA_RESETHAND brings back the default action after the first signal, so a second Ctrl-C ends
    // the program.
    first.sa_flags = SA_RESETHAND | SA_RESTART;
    // Hardly anything may be done in here.
    first.sa_handler = [](int) { [[maybe_unused]] const auto written = ::write(endSignalPipe[1], "", 1); };
    for (const int signal : {SIGINT, SIGTERM, SIGHUP})
        ::sigaction(signal, &first, nullptr);
}
