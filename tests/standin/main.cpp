/*
 * Runs the tests inside one QGuiApplication; the platform variable is set first because
 * constructing the application reads it.
 */
#include <QGuiApplication>

#include <gtest/gtest.h>

int main(int count, char** arguments) {
    qputenv("QT_QPA_PLATFORM", "offscreen"); // it draws, but shows nothing
    QGuiApplication application(count, arguments);
    testing::InitGoogleTest(&count, arguments);
    return RUN_ALL_TESTS();
}
