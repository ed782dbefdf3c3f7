/*
 * Forks a child for each test, keeps up to a fixed number of them running, and reports them as
 * they end. What a test needs beyond a single process, namely its folder, its ports and its
 * output, belongs to a RunningTest in the parent. A child can therefore end with WantsNextLife and
 * be started again in the same surroundings, as an application that is closed and reopened. Any
 * other ending is final and counts as passed when the status is 0.
 */
#include "tests/app/support/Runner.h"

#include "tests/app/support/TestProcess.h"

#include <QElapsedTimer>
#include <QFile>
#include <QTemporaryDir>
#include <QThread>

#include <csignal>
#include <cstring>
#include <map>
#include <memory>

#include <fcntl.h>
#include <netinet/in.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
constexpr int mostAtOnce = 8; // on a larger machine, more of these programs run beside each other instead

// Bound but not listening: the test's server can take the port, and nobody else gets it while that is
// stopped.
class ReservedPort {
public:
    ReservedPort() {
        const int yes = 1;
        // Lets a server that sets the same option bind to the port while this socket still holds
        // it.
        setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        // Port 0 has the system choose a free one, and getsockname then tells which. The number
        // stays 0 if either call fails.
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        if (bind(handle, plain, size) == 0 && getsockname(handle, plain, &size) == 0)
            number = ntohs(address.sin_port);
    }
    ~ReservedPort() { close(handle); }
    ReservedPort(const ReservedPort&) = delete;

    quint16 number = 0;

private:
    // Closed on exec, so that programs started by the test don't keep the port taken.
    const int handle = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
};

class RunningTest {
public:
    // The life begins at -1 because startNextLife counts up first; the first one is therefore 0.
    explicit RunningTest(const QString& test)
        : process{test, folder.path(), port.number, relayPort.number, -1} {
        time.start();
    }

    pid_t startNextLife() {
        ++process.life;
        // The child gets a copy of whatever is still buffered, which would then be written twice.
        std::fflush(nullptr);
        const pid_t id = fork();
        if (id < 0) qFatal("no process for %s: %s", qPrintable(process.test), std::strerror(errno));
        if (id > 0) return id;
        // Ends the child together with the parent, so that an interrupted run leaves no tests
        // behind.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        // Appending puts the output of all lives into one file. The copies made by dup2 stay open
        // across an exec, while this handle doesn't.
        const int file = open(qPrintable(output()), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
        dup2(file, STDOUT_FILENO);
        dup2(file, STDERR_FILENO);
        process.run();
    }

    void report(int status) const {
        // This is the raw status from wait: it is 0 for an exit with code 0, and neither another
        // code nor a signal gives that.
        const bool hasPassed = status == 0;
        if (hasPassed && !qEnvironmentVariableIsSet("VERBOSE")) return;
        std::printf("\n[ %s ] %s (%lld ms)\n", hasPassed ? "passed" : "FAILED", qPrintable(process.test),
                    time.elapsed());
        if (QFile file(output()); file.open(QIODevice::ReadOnly)) std::fputs(file.readAll(), stdout);
        if (WIFSIGNALED(status)) std::printf("It has ended by a signal: %s\n", strsignal(WTERMSIG(status)));
    }

    const QString& name() const { return process.test; }

private:
    QString output() const { return folder.filePath("output"); }

    // The folder and the ports must stay declared before the process, whose initialiser reads
    // them.
    const QTemporaryDir folder;
    const ReservedPort port, relayPort;
    TestProcess process;
    QElapsedTimer time;
};
}

bool runSideBySide(const QStringList& tests) {
    QStringList waiting = tests, failed;
    std::map<pid_t, std::unique_ptr<RunningTest>> running;
    const auto start = [&](std::unique_ptr<RunningTest> test) {
        const pid_t id = test->startNextLife();
        running[id] = std::move(test);
    };
    while (!waiting.isEmpty() || !running.empty()) {
        // Four cores run four tests at once, and 32 cores run eight.
        while (!waiting.isEmpty() && std::ssize(running) < std::min(QThread::idealThreadCount(), mostAtOnce))
            start(std::make_unique<RunningTest>(waiting.takeFirst()));
        int status = 0;
        // Waits for whichever child ends first and takes its test out of the map. The test, and
        // with it the folder, goes at the end of this round, after the report has read the output.
        auto ended = running.extract(wait(&status));
        if (!ended) continue;
        if (WIFEXITED(status) && WEXITSTATUS(status) == TestProcess::WantsNextLife) {
            // The same object goes on under a new process id, so the folder and ports are those of
            // the life before.
            start(std::move(ended.mapped()));
            continue;
        }
        ended.mapped()->report(status);
        if (status != 0) failed << ended.mapped()->name();
    }
    std::printf("\n%lld of %lld have passed\n", tests.size() - failed.size(), tests.size());
    for (const QString& test : failed)
        std::printf("FAILED: %s\n", qPrintable(test));
    return failed.isEmpty();
}
