/*
 * Sets up a stage for pictures and taps of the reader's panels and reads back the clicks that were
 * recorded. It clears the reader's settings before and after a test, so that one test's choices do
 * not reach the next.
 */
#pragma once

#include "app/Common/ZQGlobal.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "tests/app/support/Home.h"
#include "tests/ui/Stage.h"

#include <QCoreApplication>
#include <QJsonDocument>
#include <QJsonObject>

// A phone on which nothing was set in the reader yet. The pictures lie beside the test program: panels-*.png.
class PanelStage : public Stage {
protected:
    PanelStage() {
        // The member home already stands when this runs, and still stands when the destructor
        // clears the settings again.
        forgetSettings();
        window->setBackgroundColor({246, 245, 241});
    }
    ~PanelStage() override { forgetSettings(); }

    static void settle() { UIScreen::mainScreen().settle(); }
    // Settles first so that the view has reached its place, then again so that the tap's effects
    // are there to check.
    static void tap(const UIView* view) {
        settle();
        Finger::tap(view);
        settle();
    }
    static void draw(const QString& name) {
        settle();
        const QString path = QCoreApplication::applicationDirPath() + "/panels-" + name + ".png";
        EXPECT_TRUE(UIScreen::mainScreen().picture().save(path));
    }
    // A click without a readable action still counts, as an empty string.
    static QStringList clicks() {
        QStringList actions;
        for (const auto& click : ZQDatabaseManager::getAllZQClick())
            actions << QJsonDocument::fromJson(click->ZQClickContent.toUtf8())["action"].toString();
        return actions;
    }

private:
    static void forgetSettings() {
        for (const char* key : {"ReaderFontScaleIndex", "ReaderLineSpacingIndex", "ReaderBackgroundIndex",
                                "ReaderNightMode", "ReaderBackgroundIndexNight", "ReaderSystemBrightness",
                                "ReaderPageFlipAnimation", "ReaderPageFlipArea", "ReaderFontIndex",
                                "IsBig5EncodingEnabled", "AutoDownloadFont", "bookShelfWhereToGoKey"})
            UserDefaults::standard().remove(key);
    }

    Home home;
};
