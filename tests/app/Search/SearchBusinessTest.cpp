/*
 * Tests the search service below its pages, together with the price texts, the book cell and the
 * segment control that the pages use. A search is run to its end with ended(), and then
 * searchResult() is read. That is a variant whose list type depends on the kind of search made
 * last: view models for the search page, plain records for a picker. Stopping or delaying the
 * server shows which results need it and which answers are dropped.
 */
#include "app/Services/Search/SearchBusiness.h"
#include "app/Search/Cells/SearchBookCell.h"
#include "app/Search/Cells/SearchBookPrices.h"
#include "app/Services/Search/SaveSearchRecord.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQ50API/StoreUp.h"
#include "app/ZQFramework/Spare/SearchSegmentControl.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UINib.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

class Searching : public AppTest {
public:
    const Ref<SearchBusiness> business = make<SearchBusiness>();

    // A variant that holds another type gives an empty list here, so this suits the searches that
    // produce view models and not those for a picker.
    CellViewModels found() const { return business->searchResult().value<CellViewModels>(); }
    // The title of each section, and the caption of each row that leads to more.
    QStringList outline() const {
        QStringList parts;
        for (const auto& row : found()) {
            parts << row->sectionIdentifier;
            if (row->reuseIdentifier == "MoreRelateCell")
                parts << valueAtPath(row->model, "moreRelate").toString();
        }
        // Keeps the first of equal texts, so the rows of a section shrink to one title and the
        // order of the sections remains. Three book rows and their row for more become two
        // entries, the title and the caption.
        parts.removeDuplicates();
        return parts;
    }
};

TEST_F(Searching, TheCombinedSearchOrdersItsSectionsByTheEntry) {
    signInAs(standin::People::lin);
    // The last argument is the entry. With 0 the books come before the channels, with 2 the
    // channels lead.
    ended(business->searchWithString("鲁迅", 0, 5, 0));
    EXPECT_EQ(outline().mid(0, 6),
              QStringList({"我的", "相关书籍", "更多相关书籍", "相关频道", "相关吧", "相关文章"}));
    ended(business->searchWithString("鲁迅", 0, 5, 2));
    EXPECT_EQ(outline().mid(0, 2), QStringList({"相关频道", "相关书籍"}));
    EXPECT_EQ(found()[4]->reuseIdentifier, "MoreRelateCell"); // after one channel and three books

    ended(business->searchBookWithString("鲁迅", 0, 5, 0, "media"));
    EXPECT_EQ(outline(), QStringList({"我的", "书城"}));
    ended(business->searchBookWithString("鲁迅", 0, 5, 0, "paper"));
    // One empty title is not the same as an empty list: there are rows, and they share a section
    // without a title.
    EXPECT_EQ(outline(), QStringList{QString()});

    stopServer();
    ended(business->searchWithString("鲁迅", 0, 5, 0));
    // The user's own books are found without the server, so their section is what remains.
    EXPECT_EQ(outline(), QStringList{"我的"});
}

TEST_F(Searching, ALateAnswerForAnOlderWordIsDropped) {
    launch();
    seller.server.delay = 0.3;
    const AsyncTask<> older = business->searchMoreWithString("红楼", 0, 20, SearchBusiness::Bars);
    business->fetchSuggestWordsWithKeyWord("红", 0);
    // Both older requests must have reached the server while the delay is on. Were it lifted
    // sooner, they could be answered at once and would not be late.
    waitUntil(
        [&] { return !seller.requests("searchBar").isEmpty() && !seller.requests("searchSug").isEmpty(); });
    seller.server.delay = 0;
    business->fetchSuggestWordsWithKeyWord("西游记", 0);
    ended(business->searchMoreWithString("西游", 0, 20, SearchBusiness::Bars));
    // Waits for the outdated answer as well. Without this the checks could run before it arrives
    // and would prove nothing.
    ended(older);
    settle();
    EXPECT_EQ(valueAtPath(found().first()->model, "title"), "西游记");
    ASSERT_EQ(business->sugsArray().size(), 1); // the word itself, once
    EXPECT_EQ(valueAtPath(business->sugsArray().first()->model, "sug"), "西游记");
}

TEST_F(Searching, APickerGetsRecordsAndHearsOfEachEnd) {
    signInAs(standin::People::zhou);
    ended(ZQ50API::collect_addWithIDs({"1900000003", "1900000004"}, StoreUpType::media));
    int completions = 0;
    business->complete = [&](const auto&) { ++completions; };

    ended(business->searchStoreWithString("水浒", 0, 10));
    EXPECT_EQ(business->searchResult().value<QList<Ref<SearchMediaPaperList>>>().first()->title, "水浒传");
    ended(business->searchAllStoreWithoutKeywordsWithLastStoreDateStr({}));
    EXPECT_EQ(business->searchResult().value<QList<Ref<StoreUpModel_Book>>>().size(), 2);
    // This search is not awaited: its result is there when the call returns.
    business->searchCloudWithString({}, 1, 100);
    EXPECT_EQ(business->searchResult().value<QList<Ref<ZQCloudBook>>>().size() + 1, business->totalCount());

    stopServer();
    ended(business->searchStoreWithString({}, 0, 10));
    EXPECT_TRUE(business->loadMoreError());
    EXPECT_EQ(business->totalCount(), 0);
    // The store search, the list of all collected books, the cloud search and the failed search
    // make four. A failure therefore reports its end too.
    EXPECT_EQ(completions, 4);
}

TEST_F(Searching, TheHistoryShowsSixWordsInPairs) {
    SaveSearchRecord::updateRecord({"1", "2", "3", "4", "5", "6", "7"});
    SaveSearchRecord::saveSearchHistory("3");
    const CellViewModels rows = SearchBusiness::fetchLocalSearchRecord();
    // Saving 3 again moves it to the front, which gives 3, 1, 2, 4, 5, 6, 7. The pairs are 3 1, 2
    // 4 and 5 6 in rows 0 to 2, and one more row follows them.
    ASSERT_EQ(rows.size(), 4);
    EXPECT_EQ(rows[0]->model.toStringList(), QStringList({"3", "1"}));
    EXPECT_EQ(rows[2]->model.toStringList(), QStringList({"5", "6"}));
}

TEST(SearchBookPrices, EachKindOfBookHasItsWords) {
    // The promotion carries its own salePrice, 4.99, which beforePromotion() prints as the price
    // before. The current price comes from the book's lowestPrice, and a promoted book that has
    // none is free.
    const QVariantList limited{QVariantMap{{"promotionType", "102"}, {"salePrice", 4.99}}};
    const struct {
        QVariantMap values;
        QString current, printed;
        // Defaults to false, so a case names it only where the exclusive price equals the lowest
        // one. For a full purchase the sale price becomes bells at a hundred to one: 2.5 gives
        // 250.
        bool isMobileOnly = false;
    } cases[] = {
        {{{"medType", "2"}, {"lowestPrice", 3}}, "电子书价：￥3.00", ""},
        {{{"medType", "2"}, {"lowestPrice", 3}, {"exclusivePrice", 3}}, "电子书价：￥3.00", "", true},
        {{{"medType", "2"}, {"lowestPrice", 3}, {"promotionList", limited}}, "促销价：￥3.00", ""},
        {{{"medType", "2"}, {"originalPrice", 20}, {"promotionList", limited}}, "免费", "￥20.00"},
        {{{"medType", "2"}, {"lowestPrice", 3}, {"freeBook", "1"}}, "免费", ""},
        {{{"medType", "3"}, {"lowestPrice", 17.3}, {"originalPrice", 22}}, "￥17.30", "￥22.00"},
        {{{"medType", "1"}, {"priceUnit", "5"}}, "5铃铛/千字", ""},
        {{{"medType", "4"}, {"priceUnit", "5"}}, "5铃铛/话", ""},
        {{{"medType", "4"}, {"priceUnit", "5"}, {"isSupportFullBuy", "1"}, {"salePrice", 2.5}},
         "250铃铛/本",
         ""},
        {{{"medType", "1"}, {"priceUnit", "0"}}, "免费", ""},
    };
    for (const auto& each : cases) {
        const auto book = make<SearchMediaPaperList>();
        for (const auto& [key, value] : each.values.asKeyValueRange())
            book->setValueForKey(value, key);
        const SearchBookPrices prices(*book);
        EXPECT_EQ(prices.current, each.current);
        // The expected current text is printed on failure to tell which case of the table it was.
        EXPECT_EQ(prices.printed, each.printed) << qPrintable(each.current);
        EXPECT_EQ(prices.isMobileOnly, each.isMobileOnly) << qPrintable(each.current);
    }
    EXPECT_EQ(SearchBookPrices::beforePromotion(limited), "原价：￥4.99");
}

TEST_F(Searching, AReusedCellShowsItsDownloadButtonAgain) {
    const auto cell = UINib::view<SearchBookCell>("SearchBookCell");
    const auto imported = ZQEBook::buildEbook();
    imported->imported = 1;
    imported->importType = ZQEBook::Txt;
    cell->setModel(QVariant::fromValue(imported));
    EXPECT_TRUE(cell->downLoadButton->isHidden());
    // The same cell is filled a second time, as a table does when it reuses one. Hiding the button
    // for an imported text is not enough: setModel() must also bring it back for the next book.
    cell->setModel(QVariant::fromValue(make<ZQCloudBook>()));
    EXPECT_FALSE(cell->downLoadButton->isHidden());
}

TEST_F(Searching, TheSegmentControlSelectsOnlyWhatItHas) {
    SearchSegmentControl* control = put(SearchSegmentControl::segmentControl(), {0, 100, 375, 44});
    tap("频道");
    tap("书吧");
    control->setSelectedSegmentIndex(4);
    // Indexes count from 0 and the buttons from 1, so index 2 is button3. Asking for index 4
    // changes neither the selection nor the colours.
    EXPECT_EQ(control->selectedSegmentIndex(), 2);
    EXPECT_EQ(control->button2->titleColor(), QColor(102, 102, 102));
    EXPECT_EQ(control->button3->titleColor(), QColor(22, 142, 239));
}
