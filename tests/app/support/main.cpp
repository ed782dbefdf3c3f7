#include "platform/core/Sandbox.h"

#include <QApplication>
#include <QTemporaryDir>

#include <gtest/gtest.h>

int main(int count, char** arguments) {
    const QTemporaryDir home;
    Sandbox::setHome(home.path());
    QApplication application(count, arguments);
    testing::InitGoogleTest(&count, arguments);
    return RUN_ALL_TESTS();
}
