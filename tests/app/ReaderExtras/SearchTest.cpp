/*
 * Searches in an open book and on the web, starting from the search page that the reader opens.
 * The page's BookSearch owns the hits; the same hits are listed in the table, marked on the book's
 * pages and stepped through with the panel, so the tests compare these views with each other.
 * Further cases cover a long keyword, a very long list, and a book that is closed while a search
 * is under way.
 */
#include "app/Reader/Search/ZQBookInnerSearchController.h"
#include "app/Reader/Web/ZQWebViewController.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/text/UIPasteboard.h"
#include "tests/app/ReaderExtras/StoreBook.h"
#include "tests/app/support/WebHands.h"

namespace {
using BookSearching = StoreBook;

// Reads the marked words back from the page itself. The range's end lies one past its last
// element, while the selection takes the last element itself, hence the 1 taken off. Without a
// marked hit the result is empty.
QString highlightedWord() {
    for (const auto& hit : StoreBook::page().searchResults)
        if (hit->highlighted)
            return StoreBook::content().kernel()->selectContentOnPage(
                StoreBook::page(), hit->keywordRange.location, hit->keywordRange.end() - 1);
    return {};
}

TEST_F(BookSearching, ThePanelStepsThroughTheHits) {
    readPreset();
    openSearch();
    type("明月");
    const BookSearch& search = top<ZQBookInnerSearchController>().search;
    const qsizetype count = search.results().size();
    // The steps below go as far as hit 3, so at least four hits are needed.
    ASSERT_GT(count, 3);
    see(QString("共有%1条搜索结果").arg(count));
    const NSAttributedString snippet = search.results()[1]->attributedContent();
    // In a snippet just the keyword carries attributes, so the first run that has some must be the
    // word searched for.
    const auto coloured =
        std::ranges::find_if(snippet.runs(), [](auto& run) { return !run.attributes.isEmpty(); });
    EXPECT_EQ(snippet.attributedSubstring(coloured->range).string(), "明月");

    tap(all<ZQReaderSearchResultCell>().first());
    EXPECT_EQ(highlightedWord(), "明月");
    tap("上一条");
    EXPECT_EQ(hud(), "已是第一条搜索结果");
    // Each step must mark the next hit and unmark the one before; after the loop, hit 3 is the
    // marked one.
    for (int next = 1; next < 4; ++next) {
        tap("下一条");
        EXPECT_TRUE(search.results()[next]->highlighted && !search.results()[next - 1]->highlighted);
        EXPECT_EQ(highlightedWord(), "明月");
    }

    tap("搜索结果");
    see(QString("共有%1条搜索结果").arg(count));
    tap(all<ZQReaderSearchResultCell>().at(1));
    // Choosing another row from the list must also unmark the hit where the stepping ended.
    EXPECT_FALSE(search.results()[3]->highlighted);
    int number = content().currentPageNumber();
    // Two keys and a turn of the wheel arrive before the page has settled. Together they may move
    // the book by just one page, and the panel stays.
    press(Qt::Key_Right);
    press(Qt::Key_Right);
    UIApplication::sharedApplication().turnWheel(
        {.location = UIScreen::mainScreen().bounds().center(), .delta = {0, 60}});
    settle();
    EXPECT_EQ(content().currentPageNumber(), ++number);
    see("下一条");
    // With the panel open, a tap at the side ends the search and clears the marks; it doesn't turn
    // the page.
    tap(rightSide);
    dontSee("下一条");
    EXPECT_TRUE(page().searchResults.isEmpty());
    EXPECT_EQ(content().currentPageNumber(), number);
}

TEST_F(BookSearching, ALongKeywordIsCutAndAMissingOneSaysSo) {
    readPreset();
    openSearch();
    type("一二三四五六七八九十");
    // Ten characters are typed and nine are kept.
    EXPECT_EQ(top<ZQBookInnerSearchController>().search.keyword(), "一二三四五六七八九");
    see("共有0条搜索结果");
    see("很抱歉，文中没有此关键词");
    tap("取消");
    openSearch();
    dontSee("共有0条搜索结果");
}

TEST_F(BookSearching, TheListGrowsToTheLastOfManyHits) {
    readPreset();
    openSearch();
    type("，");
    const auto& page = top<ZQBookInnerSearchController>();
    const int count = int(page.search.results().size());
    ASSERT_GT(count, 500);
    // The list takes in more rows as it is scrolled, so it is moved down 50 rows at a time. At the
    // end the table must count as many rows as there are hits.
    for (int row = 0; row < count; row += 50)
        page.tableView->setContentOffset({0, row * page.tableView->rowHeight()});
    EXPECT_EQ(page.tableView->numberOfRowsInSection(0), count);
}

TEST_F(BookSearching, ClosingTheBookInTheMidstIsHarmless) {
    shelve("红楼梦");
    readPreset();
    openSearch();
    // The reference keeps the search page alive after the reader has gone, so that its results can
    // still be looked at.
    const Ref<ZQBookInnerSearchController> page = &top<ZQBookInnerSearchController>();
    page->searchField->insertText("不");
    // The search page lies over the reader, which is still the top of the navigation stack and is
    // therefore fetched from there.
    static_cast<ZQReaderViewController&>(*navigation()->topViewController()).close();
    tap("红楼梦");
    tap(rightSide);
    EXPECT_TRUE(pageText().contains("关于本书"));
    EXPECT_TRUE(page->search.results().isEmpty());
}

TEST_F(BookSearching, TheWebIsSearchedAndClosesWithTheSearchPage) {
    readPreset();
    openSearch();
    // The & has a meaning of its own in a web address. It must be encoded, or the results page
    // would receive the words before it alone.
    type("唐诗&");
    tap("必应");
    inPage::see("“唐诗&”的搜索结果");
    see("唐诗& - 搜索");
    tap("更多");
    tap("复制链接");
    EXPECT_TRUE(UIPasteboard::URL().path().endsWith("/search"));
    // Going back from the web also closes the search page; the next one starts with an empty
    // field.
    tap("返回");
    openSearch();
    EXPECT_EQ(top<ZQBookInnerSearchController>().searchField->text(), "");
}
}
