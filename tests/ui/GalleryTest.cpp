/*
 * Puts each gallery screen into a window, takes the main screen's picture and saves it to be
 * looked at. The checks themselves cover just the picture's size and that the file could be
 * written, not how the controls look. The second test gets its page from a layout file and saves
 * it after the screen has settled.
 */
#include "tests/ui/Gallery.h"

#include "platform/ui/UILabel.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/layoutfiles/LayoutFile.h"
#include "tests/core/BuildFolder.h"

#include <QCoreApplication>

#include <gtest/gtest.h>

// The pictures lie in build/pictures: gallery-controls.png and the others.
TEST(Gallery, IsDrawn) {
    const std::pair<const char*, Ref<UIView>> pages[] = {
        {"controls", controlsGallery()}, {"text", textGallery()}, {"list", listGallery()},
        {"settings", settingsGallery()}, {"grid", gridGallery()}, {"refresh", refreshGallery()}};
    for (const auto& [name, page] : pages) {
        // Each page gets a window of its own, made key so that it is the one in front when the
        // picture is taken.
        auto window = make<UIWindow>();
        window->addSubview(page);
        window->makeKeyAndVisible();
        const QImage picture = UIScreen::mainScreen().picture();
        // Two pixels a point: 375 x 667 points become 750 x 1334.
        EXPECT_EQ(picture.size(), QSize(750, 1334));
        EXPECT_TRUE(picture.save(pictureFile(QString("gallery-") + name)));
    }
}

// A page as a layout file alone describes it: gallery-layout.png.
TEST(Gallery, LayoutFileDescribesAPage) {
    // The folder has to be known before named() can find the layout in it. It is expected beside
    // the test program.
    LayoutFile::addFolder(QCoreApplication::applicationDirPath() + "/gallery-layouts");
    auto window = make<UIWindow>();
    window->setRootViewController(LayoutFile::named("Gallery")->makeController());
    window->makeKeyAndVisible();
    UIScreen::mainScreen().settle();
    EXPECT_TRUE(UIScreen::mainScreen().picture().save(pictureFile("gallery-layout")));
}
