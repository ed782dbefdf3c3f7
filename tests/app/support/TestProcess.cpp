/*
 * Runs one life of one test in a process of its own. run() prepares signals, environment, home and
 * application, narrows GoogleTest to the one test and leaves through end(), which turns the
 * outcome into the exit status. Lives share a folder: choosePhoneOfNextLife() writes a name there,
 * and home() reads it. current() may be called only once run() has begun.
 */
#include "tests/app/support/TestProcess.h"

#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "tests/app/support/LogWatch.h"

#include <QApplication>
#include <QDir>
#include <QFile>

#include <gtest/gtest.h>

#include <csignal>

#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

// Weak, so that the program also links without the sanitizers; the address is then null, which
// isSanitized() asks for.
extern "C" [[gnu::weak]] int __lsan_do_recoverable_leak_check(); // there with the sanitizers

namespace {
constexpr unsigned longestLife = 400; // seconds
const TestProcess* runningProcess = nullptr;

bool isSanitized() { return __lsan_do_recoverable_leak_check != nullptr; }

// Not what a signal's handler may do, but the process is lost anyway.
void tellWhereItEnds(int signal) {
    // With the default action back, raise() at the end kills the process by the same signal. That
    // of SIGALRM lets the new alarm cut off the report of another signal if it hangs.
    std::signal(signal, SIG_DFL);
    std::signal(SIGALRM, SIG_DFL);
    alarm(30);
    void* frames[40];
    const int count = backtrace(frames, std::size(frames));
    Dl_info program, place;
    dladdr(reinterpret_cast<void*>(&tellWhereItEnds), &program);
    std::string command = std::string("addr2line -Cfps -e ") + program.dli_fname;
    for (int i = 1; i < count; ++i) {
        // Frames of shared libraries are left out, because addr2line gets only the program's own
        // file.
        if (!dladdr(frames[i], &place) || place.dli_fbase != program.dli_fbase) continue;
        // A return address lies behind its call; one byte less falls into the call, so that its
        // line is named. A frame at base + 0x1235 gives 1234.
        const auto offset = static_cast<char*>(frames[i]) - static_cast<char*>(program.dli_fbase) - 1;
        command += ' ' + QByteArray::number(qint64(offset), 16).toStdString();
    }
    std::ignore = std::system((command + " </dev/null | grep -v 'testing::\\|std::_' | cut -c-200").c_str());
    std::raise(signal);
}

class FailurePrinter : public testing::EmptyTestEventListener {
    void OnTestPartResult(const testing::TestPartResult& result) override {
        if (!result.failed()) return;
        std::printf("%s:%d: %s\n", result.file_name() ? result.file_name() : "", result.line_number(),
                    result.message());
    }
};
}

const TestProcess& TestProcess::current() { return *runningProcess; }

// The name is appended as it is: "tablet" in the file gives <folder>/hometablet, and no file gives
// <folder>/home.
QString TestProcess::home() const {
    QFile chosen(folder + "/phone");
    return folder + "/home" + (chosen.open(QIODevice::ReadOnly) ? chosen.readAll() : QByteArray());
}

void TestProcess::choosePhoneOfNextLife(const QString& name) const {
    Files::writeAtomically(folder + "/phone", name.toUtf8());
}

void TestProcess::run() const {
    runningProcess = this;
    // Unbuffered, since _Exit() does not flush what printf still holds.
    std::setvbuf(stdout, nullptr, _IONBF, 0);
    alarm(longestLife);
    // The sanitizers report crashes through handlers of their own, which must stay. The alarm then
    // ends the process by its default action.
    if (!isSanitized()) {
        for (const int signal : {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL, SIGALRM})
            std::signal(signal, tellWhereItEnds);
    }
    // Must be set before the QApplication is made, which chooses its platform then.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("TMPDIR", folder.toUtf8());
    qputenv("XDG_RUNTIME_DIR", folder.toUtf8());
    QDir().mkpath(home());
    Sandbox::setHome(home());
    std::string name = testing::internal::GetArgvs().front();
    char* arguments[] = {name.data(), nullptr};
    int count = 1;
    const QApplication application(count, arguments);

    testing::TestEventListeners& listeners = testing::UnitTest::GetInstance()->listeners();
    // Release() hands the printer over, so it is deleted here; Append() takes ownership of the new
    // one.
    delete listeners.Release(listeners.default_result_printer());
    listeners.Append(new FailurePrinter);
    GTEST_FLAG_SET(filter, test.toStdString());
    LogWatch::begin();
    end(RUN_ALL_TESTS() == 0 ? Passed : Failed);
}

void TestProcess::end(Status status) {
    LogWatch::end();
    // _Exit() skips the check for leaks at a normal exit, so it is made here, and only after a
    // pass. A failed expectation also turns WantsNextLife into Failed.
    const bool leaks = status == Passed && isSanitized() && __lsan_do_recoverable_leak_check();
    std::_Exit(leaks || testing::UnitTest::GetInstance()->Failed() ? Failed : status);
}
