#include "tests/app/support/Pictures.h"
#include "tests/app/support/Runner.h"

#include <QGuiApplication>

#include <gtest/gtest.h>

#include <fcntl.h>
#include <unistd.h>

namespace {
// The framework applies its filter only when it runs or lists the tests.
void applyFilterSilently() {
    const int output = dup(STDOUT_FILENO), nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDOUT_FILENO);
    GTEST_FLAG_SET(list_tests, true);
    std::ignore = RUN_ALL_TESTS();
    GTEST_FLAG_SET(list_tests, false);
    std::fflush(stdout);
    dup2(output, STDOUT_FILENO);
    close(output);
    close(nowhere);
}

// The stops of the tour or the other tests; all of them, or those that the filter lets through.
QStringList testsOfProgram(bool stops, bool filtered) {
    QStringList names;
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i) {
        const testing::TestSuite& suite = *all.GetTestSuite(i);
        for (int k = 0; k < suite.total_test_count(); ++k) {
            const QString name = QString(suite.name()) + '.' + suite.GetTestInfo(k)->name();
            const bool isStop = !Pictures::stopOf(name).isEmpty();
            if (isStop == stops && (!filtered || suite.GetTestInfo(k)->should_run())) names << name;
        }
    }
    return names;
}

bool tour(const QString& area, int count, char** arguments) {
    const QStringList chosen = testsOfProgram(true, true);
    for (const QString& test : chosen)
        Pictures::removeThoseOfStop(Pictures::stopOf(test));
    const bool hasPassed = runSideBySide(chosen);
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_LOGGING_RULES", "*.warning=false");
    const QGuiApplication application(count, arguments);
    return Pictures::drawContactSheets(area, testsOfProgram(true, false)) && hasPassed;
}
}

// Runs the tests, or with "--tour AREA" the stops of the tour.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    if (GTEST_FLAG_GET(list_tests)) return RUN_ALL_TESTS();
    const int rounds = GTEST_FLAG_GET(repeat);
    GTEST_FLAG_SET(repeat, 1);
    applyFilterSilently();
    if (count == 3 && arguments[1] == std::string("--tour"))
        return tour(arguments[2], count, arguments) ? 0 : 1;

    QStringList tests;
    for (int round = 0; round < rounds; ++round)
        tests << testsOfProgram(false, true);
    return runSideBySide(tests) ? 0 : 1;
}
