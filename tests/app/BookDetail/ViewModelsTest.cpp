/*
 * Checks the logic behind the book page without starting the app or a server. Book models are
 * filled by field name, wrapped in an answer as the page would get it, and given to the view
 * models, whose texts are then compared with tables of cases. Beside the buttons and prices, the
 * button's state machine and the stock texts are tried on their own.
 */
#include "app/BookStore/Detail/Cells/StockViewModel.h"
#include "app/Services/StoreBooks/EbookModelViewModel.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "tests/app/support/AppTest.h"

#include <QDateTime>

namespace {
// The mere presence of isFull makes the book a serial, even with the value 0, which stands for one
// that is still running. Without the field it is a published e-book.
Ref<EbookModelViewModel> ebookWith(const QVariantMap& fields) {
    using Book = Ref<EBookModel>;
    const Book book =
        fields.contains("isFull") ? Book(make<YCEBookModel>()) : Book(make<PublishEBookModel>());
    for (const auto& [name, value] : fields.asKeyValueRange())
        book->setValueForKey(value, name);
    const auto answer = make<EBookDetailRequest>();
    answer->saleEntity = make<SaleEntity>();
    answer->saleEntity->books = {book};
    return EbookModelViewModel::viewModelWithModel(answer);
}

// Writes the three machines as read|download|borrow, with the states of each parted by spaces. A
// null machine leaves its part empty, so "|阅读|" means a single download button with one state.
QString titlesOf(const ActionButtons& buttons) {
    QStringList all;
    for (const ButtonMachine& machine : {buttons.read, buttons.download, buttons.borrow}) {
        QStringList titles;
        for (const BDHButtonState& state : machine ? machine->states : BDHButtonStateMachine::States())
            titles << state.titleText;
        all << titles.join(' ');
    }
    return all.join('|');
}
}

TEST(BookViewModels, ButtonsFollowTheBookAndTheShelf) {
    // Stands for no copy on the shelf and is turned into a null pointer below, so it must differ
    // from the book types.
    constexpr int none = -1;
    const qint64 day = 86'400'000, now = QDateTime::currentMSecsSinceEpoch();
    // The time left is counted from systemDate in the same answer: an end of now + 3 days reads
    // 剩3天. With an end of 0 there is no loan yet, and the 7 days of borrowDuration are offered.
    const auto lentUntil = [&](qint64 end) {
        return QVariantMap{
            {"canBorrow", true}, {"borrowDuration", 7 * day}, {"borrowEndTime", end}, {"systemDate", now}};
    };
    const struct {
        QVariantMap book;
        int onShelf;
        const char* buttons;
    } cases[] = {
        {{}, none, "试读 下载中 试读|全本下载 阅读 下载中 阅读|"},
        {{}, ZQEBook::Trial, "试读|全本下载 阅读 下载中 阅读|"},
        {{{"relationType", 1004}}, ZQEBook::Trial, "|阅读 下载中 阅读|"},
        {{{"freeBook", true}}, none, "|免费获取 阅读 下载中 阅读|"},
        {{{"freeBook", true}}, ZQEBook::Borrowed, "|免费获取 阅读|"},
        {{{"freeBook", true}}, ZQEBook::Bought, "|阅读|"},
        {{{"isMonthly", true}}, none, "|阅读 下载中 阅读|"},
        {{{"isMonthly", true}}, ZQEBook::Monthly, "|阅读|"},
        {{{"isFull", 0}, {"isSupportFullBuy", 1}}, none, "|阅读|"},
        {{{"isFull", 1}}, none, "|阅读|"},
        {{{"isFull", 1}, {"isSupportFullBuy", 1}}, none, "试读|全本下载 阅读 下载中 阅读|"},
        {{{"canBorrow", true}}, none, "|全本下载 阅读 下载中 阅读|"},
        {lentUntil(0), none, "|全本下载 阅读 下载中 阅读|免费借阅(7天) 阅读(剩7天) 下载中 阅读(剩7天)"},
        {lentUntil(now + 3 * day), none, "|全本下载 阅读 下载中 阅读|阅读(剩3天) 下载中 阅读(剩3天)"},
        {lentUntil(now - day), ZQEBook::Borrowed, "试读 下载中 试读|全本下载 阅读|续借 阅读(剩不足1分钟)"},
    };
    for (const auto& each : cases) {
        const auto copy = each.onShelf == none ? nullptr : make<ZQEBook>();
        // Copies in this table are fully downloaded, so the buttons differ by the type of the copy
        // and not by a pending download.
        if (copy) copy->type = each.onShelf, copy->downloadState = ZQEBook::Downloaded;
        EXPECT_EQ(titlesOf(ebookWith(each.book)->actionButtonsForBookOnShelf(copy.get())), each.buttons);
    }
}

TEST(BookViewModels, WordPricesAndStates) {
    // Prices are in hundredths, so 1990 is ￥19.90. The discount is the share of the paper price in
    // tenths: 1990 of 3990 gives 5.0折, while 30 of 5000 would be 0.06 and is worded as below 1.
    // Equal prices or no paper price give no text. Bells are cut and not rounded, 500.9 to 500,
    // and mediaType 4 counts by 话.
    const struct {
        QVariantMap book;
        const char* property;
        const char* text;
    } cases[] = {
        {{{"price", 1990}}, "ebookPrice", "￥19.90"},
        {{{"price", 1990}, {"paperMediaPrice", 3990}}, "discount", "5.0折"},
        {{{"price", 30}, {"paperMediaPrice", 5000}}, "discount", "低于1折"},
        {{{"price", 3990}, {"paperMediaPrice", 3990}}, "discount", ""},
        {{{"price", 30}}, "discount", ""},
        {{{"isFull", 1}, {"isSupportFullBuy", 1}, {"price", 500.9}, {"priceUnit", 5}},
         "ebookPrice",
         "500铃铛/本"},
        {{{"isFull", 0}, {"priceUnit", 5}}, "ebookPrice", "5铃铛/千字"},
        {{{"isFull", 0}, {"mediaType", 4}, {"priceUnit", 20}}, "ebookPrice", "20铃铛/话"},
        {{{"isFull", 1}, {"mediaType", 4}, {"lastIndexOrder", 9}}, "serialStatus", "共9话\n已完结"},
        {{{"isFull", 0}, {"mediaType", 4}, {"lastIndexOrder", 9}, {"lastChapterName", "归来"}},
         "serialStatus",
         "更新至：9话 归来\n连载中"},
        {{{"isFull", 0}, {"lastChapterName", "归来"}}, "serialStatus", "更新至：归来"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(ebookWith(each.book)->property(each.property).toString(), each.text);
}

TEST(BookViewModels, AMachineStaysWithinItsStates) {
    const auto machine =
        BDHButtonStateMachine::machineWithStates({{"试读", 3}, BDHButtonState::downloading()});
    QList<int> places;
    // Subscribing tells the present place at once, which is the first 0. The refused steps at
    // either end tell nothing, and the failed download goes from 1 back to 0.
    machine->signalForCurrentState().subscribe(nullptr, [&](int place) { places << place; });
    EXPECT_FALSE(machine->fallback());
    EXPECT_TRUE(machine->advance());
    EXPECT_FALSE(machine->advance());
    machine->downloadEnded(false);
    EXPECT_EQ(places, (QList{0, 1, 0}));
}

TEST(BookViewModels, APresaleNamesItsDayOnlyForARegion) {
    const auto stock = StockViewModel::viewModelWithModel(make<GetStockRequest>());
    stock->model->isPresale = 1;
    stock->model->presaleSendTime = QDateTime({2027, 3, 1}, {12, 0}).toMSecsSinceEpoch();
    // The three texts are joined, so equality with the prompt alone proves that stock and day are
    // empty while no region is chosen.
    EXPECT_EQ(stock->address() + stock->stockStatus() + stock->shipmentTime(), "省>市>区");
    const auto region = make<AddressDetailForStock>();
    region->province = "广东";
    // City and town are the same here, and the address must name the place once.
    region->city = region->town = "东莞市";
    stock->setAddress(region);
    EXPECT_EQ(stock->address(), "广东 东莞市");
    EXPECT_EQ(stock->stockStatus(), "可预订");
    EXPECT_EQ(stock->shipmentTime(), "预计03月01日到货");
}
