/*
 * Opens the shelved book and changes its look through bar buttons, drags or direct calls to
 * reader->settings, then checks pages, screen pixels and the values stored in ZQGlobal. Page
 * numbers shift when the text is laid out again, so two tests remember a place in the text and ask
 * whether the current page still covers it. Closing and reading again shows which choices outlive
 * a reader. The calls to settle() let a new layout or transition finish before anything is
 * measured.
 */
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "engine/book/BookResources.h"
#include "engine/css/CSSStyle.h"
#include "engine/fonts/EngineFontSource.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "tests/app/Reader/Shell/ShelvedBook.h"

struct ReaderLooks : ShelvedBook {
    static constexpr QPoint margin{5, 300};

    // A place is an outline index with an element index, which survives a new layout as a page
    // number doesn't. Both ends of the page's element range count as inside.
    bool shows(std::pair<int, int> place) const {
        return page().outline->outlineIndex == place.first && page().startElementIndex <= place.second &&
               place.second <= page().endElementIndex;
    }
    std::pair<int, int> goToTheMiddle() {
        // With 10 pages this asks for 10 / 2 + 2 = 7. The place is read only after settle(), from
        // the page that is then current.
        content().gotoPageNumber(content().pageCount() / 2 + 2);
        settle();
        return {page().outline->outlineIndex, page().startElementIndex};
    }
};

TEST_F(ReaderLooks, SizeAndSpacingChangeThePagesAndKeepThePlace) {
    read();
    const auto place = goToTheMiddle();
    int pages = content().pageCount();
    tapBarButton(bottom().settingBtn);
    draw("reader-settings");
    // Two steps of size, then one of line spacing.
    for (const Ref<UIButton>& button : {panel().zoomFontBtn, panel().zoomFontBtn, panel().formatButtons[3]}) {
        tap(button);
        // std::exchange hands back the old count and leaves the new one in pages, so the new count
        // is compared with the previous step's and the slider check below uses the current one.
        EXPECT_GE(content().pageCount(), std::exchange(pages, content().pageCount()));
        EXPECT_TRUE(shows(place));
        EXPECT_EQ(slider().maximumValue(), pages);
        EXPECT_EQ(slider().value(), number());
    }
    EXPECT_EQ(content().kernel()->pageStyle()->numberOfCharsOneLine, 15);
    EXPECT_FLOAT_EQ(float(content().kernel()->pageStyle()->verticalSpaceFactor), 1.4f);

    const int shown = number();
    tap(rightSide);
    EXPECT_FALSE(reader->hasModalSubView());
    EXPECT_EQ(number(), shown) << "the tap only closes the panel";
    // A fresh reader has to arrive at the same page count and number, so size, spacing and place
    // must all come from what was stored.
    reader->close();
    read();
    EXPECT_EQ(content().pageCount(), pages);
    EXPECT_EQ(number(), shown);
}

TEST_F(ReaderLooks, ChoicesBeyondTheirRangeChangeNothing) {
    // Set before read(), so the reader opens at a scale that zoomFont() can't raise. The spacing
    // index 4 is refused as well and leaves 0, and no fontChange click is recorded.
    ZQGlobal::setReaderFontScaleIndex(4);
    read();
    reader->settings->zoomFont();
    reader->settings->lineSpacingChanged(4);
    EXPECT_EQ(ZQGlobal::getReaderFontScaleIndex(), 4);
    EXPECT_EQ(ZQGlobal::getReaderLineSpacingIndex(), 0);
    EXPECT_TRUE(clicks("fontChange").isEmpty());
    EXPECT_FALSE(reader->settings->nightModeBackgroundColorForIndex(4).isValid());
}

TEST_F(ReaderLooks, AnotherSizeOfTheWindowIsAnotherStyle) {
    read();
    const auto place = goToTheMiddle();
    window()->setFrame({0, 0, 320, 480});
    window()->layoutIfNeeded();
    settle();
    // The style counts two pixels to a point: 320 x 480 becomes 640 x 960. The bottom bar further
    // down is measured in points and so ends at 480.
    EXPECT_EQ(content().kernel()->pageStyle()->screenSize, QSizeF(640, 960));
    EXPECT_EQ(content().kernel()->pageStyle()->numberOfCharsOneLine, 14);
    EXPECT_TRUE(shows(place));
    EXPECT_FALSE(reader->drawer->isLeftViewVisible());
    EXPECT_EQ(bottom().bottom(), 480);
}

TEST_F(ReaderLooks, TheScreenTurnsForALandscapeBook) {
    shelve("wide.epub", epub("<meta property='rendition:orientation'>landscape</meta>"));
    read();
    EXPECT_EQ(content().kernel()->pageStyle()->screenSize, QSizeF(1334, 750));
    EXPECT_EQ(content().currentPageView()->size(), QSizeF(667, 375));
    tap(QPointF(333, 180));
    draw("reader-landscape");
    // Presenting another controller turns the screen upright; dismissing it must give the page its
    // wide 667 x 375 back.
    reader->presentViewController(make<ZQViewController>(), true); // as for a note
    settle();
    EXPECT_FALSE(isLandscape(UIScreen::mainScreen().orientation()));
    reader->dismissViewController(true);
    settle();
    EXPECT_EQ(content().currentPageView()->size(), QSizeF(667, 375));
    tap(QPointF(333, 180));
    tap(topBar().backBtn);
    EXPECT_TRUE(isOnShelf());
    EXPECT_FALSE(isLandscape(UIScreen::mainScreen().orientation()));
}

TEST_F(ReaderLooks, FromALandscapeBookTheRarerSettingsAreLaidOutForTheUprightScreen) {
    shelve("wide.epub", epub("<meta property='rendition:orientation'>landscape</meta>"));
    read();
    reader->settings->showMoreSettingView();
    settle();
    draw("reader-landscape-more-settings");
    // The upright screen is 375 wide, so a right edge at 355 leaves 20 free. Laid out for the wide
    // screen, the view would reach further.
    EXPECT_EQ(onScreen(&first<ZQSegmentView>()).right(), 355);
    EXPECT_EQ(onScreen(see(the("A").at(3))).center().x(), 320);
}

TEST_F(ReaderLooks, TraditionalCharactersRestWhileABookForbidsThem) {
    // The user's choice is made before the book opens. The book's meta switches it off while
    // reading, and close() has to bring it back.
    ZQGlobal::setIsBig5EncodingEnabled(true);
    shelve("book.epub", epub("<meta name='zq-sim2tra' content='false'/>"));
    read();
    EXPECT_FALSE(ZQGlobal::isBig5EncodingEnabled());
    reader->close();
    EXPECT_TRUE(ZQGlobal::isBig5EncodingEnabled());
}

TEST_F(ReaderLooks, EveryBackgroundShows) {
    read();
    // Moves on to page 2, so that the last check can tell whether changing backgrounds lost the
    // page.
    tap(rightSide);
    QColor before;
    for (const bool night : {false, true}) {
        using namespace ZQReaderSettingValues;
        for (int index = 0; index < (night ? nightBackgroundCount : backgroundCount); ++index) {
            night ? reader->settings->nightModeBackgroundChanged(index)
                  : reader->settings->backgroundChanged(index);
            draw(QString("reader-page-%1-%2").arg(night ? "night" : "day").arg(index));
            const bool isPlain = !pageBackgroundImage(index, night);
            // A plain background must show exactly its colour at the margin, while one with an
            // image must show something else there.
            EXPECT_EQ(colorAt(margin) == backgroundColor(index, night), isPlain) << night << " " << index;
            // Compares with the background drawn just before, also across the step from day to
            // night. The first round compares with an invalid colour and so passes.
            EXPECT_NE(colorAt(margin), std::exchange(before, colorAt(margin))) << night << " " << index;
        }
    }
    EXPECT_EQ(number(), 2);
}

TEST_F(ReaderLooks, DayAndNightEachKeepTheirOwn) {
    shelved->type = ZQEBook::Trial;
    read();
    tap(rightSide);
    tap(middle);
    draw("reader-bars-day");
    tapBarButton(bottom().settingBtn);
    // This choice belongs to the day. Night shows its own colour, also after closing and
    // reopening, and switching back to day must bring this one up again.
    tap(panel().backgroundButtons[2]);
    tap(middle);

    tapBarButton(bottom().nightModeBtn);
    draw("reader-bars-night");
    EXPECT_EQ(bottom().nightModeBtn->title(), "日间");
    EXPECT_EQ(colorAt(margin), QColor(43, 43, 43));
    tapBarButton(bottom().categoryBtn);
    draw("reader-contents-night");
    reader->close();

    read();
    EXPECT_EQ(colorAt(margin), QColor(43, 43, 43));
    tapBarButton(bottom().nightModeBtn);
    EXPECT_EQ(colorAt(margin), QColor(209, 220, 210));
    EXPECT_EQ(number(), 2);
}

TEST_F(ReaderLooks, BrightnessDimsTheReaderAndNothingElse) {
    read();
    const QColor bright = colorAt(margin);
    // Dragging up asks for more light. Already at the brightest, the reader stays on the system's
    // brightness, yet the drag still counts as one of the two clicks checked below.
    dragTwoFingers({150, 500}, {0, -100});
    EXPECT_TRUE(ZQGlobal::getSystemReaderBrightness()) << "it was as bright as can be";

    dragTwoFingers({150, 200}, {0, 200});
    EXPECT_LT(colorAt(margin).red(), bright.red() - 30);
    EXPECT_FLOAT_EQ(ZQGlobal::getReaderBrightness(false), float(reader->brightness->value()));
    EXPECT_FALSE(ZQGlobal::getSystemReaderBrightness());
    EXPECT_EQ(clicks("gestureAdjustBrightness").size(), 2);

    reader->settings->brightNessChanged(0, false);
    EXPECT_EQ(reader->brightness->value(), 0);
    // The lowest setting is stored as 0.0001 rather than 0, though the control itself shows 0.
    EXPECT_EQ(ZQGlobal::getReaderBrightness(false), 0.0001f);
    reader->settings->toggleNightMode();
    EXPECT_FLOAT_EQ(float(reader->brightness->value()), 0.01f);

    // The dimming view hangs in the window, so it has to leave when another page covers the
    // reader, or that page would be dimmed too.
    navigation()->pushViewController(make<UIViewController>(), false);
    EXPECT_FALSE(reader->brightness->brightnessView->window());
}

TEST_F(ReaderLooks, MoreSettingsComeAndGo) {
    read();
    tapBarButton(bottom().settingBtn);
    reader->settings->showMoreSettingView();
    draw("reader-more-settings");
    EXPECT_EQ(reader->brightness->brightnessView->superview(), window());
    // Both changes are made while the reader is covered and must show once it is back.
    reader->settings->pageFlipAnimationChanged(ZQContentScrollView::NoEffect);
    reader->settings->nightModeBackgroundChanged(3);
    reader->dismissViewController(true);
    settle();

    EXPECT_EQ(colorAt(margin), QColor(57, 68, 86));
    EXPECT_EQ(content().contentView()->animationType(), ZQContentScrollView::NoEffect);
    EXPECT_TRUE(navigation()->isNavigationBarHidden());
    tap(rightSide);
    EXPECT_EQ(number(), 2);
}

// The Chinese font has Latin letters too, without serifs and without an italic.
TEST_F(ReaderLooks, EnglishIsSetInTheSerifFacesOfItsOwn) {
    read();
    const auto used = engine::BookResources::getInstance().getFontSource();
    engine::EngineFontSource installed(std::make_shared<engine::CZQFontEngine>());
    for (const auto& [weight, italic] : {std::pair{400, 0}, {700, 0}, {400, 1}, {700, 1}}) {
        engine::CSSStyle plain;
        // A large size makes small differences between the faces' widths measurable.
        plain.fontSize = 1000;
        plain.fontWeight = weight;
        plain.fontStyle = italic;
        engine::CSSStyle serif = plain;
        serif.fontFamilies = {"serif"};
        // The width of an m serves as the mark of a face: text that names no family must measure
        // like text that asks for serif, in both weights, upright and italic.
        EXPECT_EQ(used->getFont(plain, true)->measure('m').advance,
                  installed.getFont(serif, true)->measure('m').advance)
            << weight << ' ' << italic;
    }
}
