#include "platform/core/Log.h"
#include "platform/core/Object.h"
#include "platform/core/Sandbox.h"

#include <QApplication>
#include <QTemporaryDir>

#include <gtest/gtest.h>

// An image that the application lacks, and whatever else is logged as an error, fails the test that asked for
// it.
class ErrorsFailTests : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        Log::setSink([](const Log::Line& line) {
            if (line.level == Log::Error) ADD_FAILURE() << line.text().toStdString();
        });
    }
    void OnTestEnd(const testing::TestInfo&) override { Actor::endClosed(); }
};

int main(int count, char** arguments) {
    const QTemporaryDir home;
    Sandbox::setHome(home.path());
    QApplication application(count, arguments);
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new ErrorsFailTests);
    return RUN_ALL_TESTS();
}
