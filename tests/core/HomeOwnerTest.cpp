/*
 * Checks that a later start on a home already taken hands its request to the owner and gets the
 * owner's answer. The later start is a real process: laterStart() runs this program again with
 * only the disabled test, which prints the answer in angle brackets.
 */
#include "platform/core/HomeOwner.h"
#include "platform/core/Sandbox.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

#include <QProcess>
#include <QTemporaryDir>

namespace {
// Runs the test below in a process of its own, on this home, and answers what it prints.
QByteArray laterStart(const QString& home) {
    QProcess later;
    later.start(QCoreApplication::applicationFilePath(),
                {"--gtest_also_run_disabled_tests", "--gtest_filter=HomeOwner.DISABLED_ALaterStart", home});
    // This process has to answer the later one meanwhile, so it must not block in QProcess.
    waitUntil([&] { return later.state() == QProcess::NotRunning; });
    return later.readAllStandardOutput();
}
}

TEST(HomeOwner, DISABLED_ALaterStart) {
    Sandbox::setHome(QCoreApplication::arguments().last());
    const auto answer = HomeOwner::takeHomeOrHandOver({{"book", "/a b/书.epub"}});
    // "<>" is an empty answer from the owner; no answer at all means that nobody had the home.
    std::printf("<%s>", answer ? qPrintable(*answer) : "the home is free");
}

TEST(HomeOwner, TakesWhatLaterStartsAreAskedFor) {
    const QTemporaryDir other;
    const QString before = Sandbox::home();
    Sandbox::setHome(other.path() +
                     QString("/a home with a long name").repeated(8)); // longer than a socket's may be
    ASSERT_FALSE(HomeOwner::takeHomeOrHandOver({}));
    QStringList opened;
    HomeOwner::answerLaterStarts([&](const QVariantMap& request) {
        opened << request["book"].toString();
        // Accepts the first request with an empty answer and refuses the second.
        return opened.size() == 1 ? QString() : "Not again";
    });
    EXPECT_TRUE(laterStart(Sandbox::home()).contains("<>"));
    EXPECT_TRUE(laterStart(Sandbox::home()).contains("<Not again>"));
    EXPECT_TRUE(laterStart(other.path()).contains("<the home is free>"));
    // Two requests from three starts: the one on the other home never arrives here.
    EXPECT_EQ(opened, QStringList(2, "/a b/书.epub"));
    HomeOwner::answerNoMore();
    Sandbox::setHome(before);
}
