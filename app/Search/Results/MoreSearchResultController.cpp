/*
 * Shows one kind of search result as a paged list, either as a page of its own or inside another.
 * loadData picks the business for the kind; both businesses publish through searchResult and
 * loadMoreError, which lead to showRows and setError. showRows sends the rows through dataSource
 * to the proxy that fills the table, then sets the next page and whether there is one. Downloads
 * and deletions arrive as notifications and change the rows already shown. Observers are set in
 * buildData, ahead of the first load in buildUI.
 */
#include "app/Search/Results/MoreSearchResultController.h"

#include "app/Search/Cells/SearchResultCells.h"
#include "app/Search/Notifications.h"
#include "app/Search/Results/SearchLinks.h"
#include "app/Services/Library/Download/DownloadFailures.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Search/SaveSearchRecord.h"
#include "app/Services/Search/SearchKinds.h"
#include "app/Services/Search/SearchRows.h"
#include "app/ZQ50API/Deeds.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQ50UI/Widgets/ZQShareSearchMaskView.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(MoreSearchResultController)

namespace {
constexpr int resultsPerPage = 20;

// Null for what is not one of the user's own books.
QString ownBookIdOf(const QVariant& model) {
    if (const auto book = refIn<ZQEBook>(model)) return book->bookId;
    if (const auto book = refIn<ZQCloudBook>(model)) return book->mediaId;
    return {};
}
}

Schemes MoreSearchResultController::schemes() const {
    return {
        {"moreSearch", {Scheme::Required, "NSInteger"}},    {"searchWord", {Scheme::Required, "NSString"}},
        {"enterFrom", {Scheme::Required, "NSInteger"}},     {"categoryCode", {Scheme::Optional, "NSString"}},
        {"bookRankType", {Scheme::Optional, "NSUInteger"}}, {"isAsc", {Scheme::Optional, "BOOL"}}};
}

void MoreSearchResultController::buildData() {
    ZQTableContentViewController::buildData();
    const auto command = CellEvent::command(this, [this](const CellEvent& event) { handleCellEvent(event); });
    proxy = make<ZQ50TableViewWithSectionProxy>(tableView.get(), dataSource.signal(), 60, command);
    // Both businesses are watched alike; moreSearch decides which of them a load uses.
    for (Object* source : std::initializer_list<Object*>{searchBusiness.get(), bookSearchBusiness.get()}) {
        observe(source, "searchResult", this, [this](const QVariant& rows) { showRows(rows); });
        observe(source, "loadMoreError", this, [this](const QVariant& now) { setError(now.value<Error>()); });
    }
    NotificationCenter::shared().addObserver(
        this, DownloadBookFileCompletedNotification,
        [this](const Notification& done) { showDownloaded(qobject_cast<ZQEBook*>(done.object)); });
    // The object of this notification has to be a Deeds, since it is dereferenced at once.
    NotificationCenter::shared().addObserver(this, DeletionNotification, [this](const Notification& news) {
        dropDeleted(*qobject_cast<Deeds*>(news.object));
    });
}

void MoreSearchResultController::buildUI() {
    ZQTableContentViewController::buildUI();
    noCareAD = true;
    styleTable();
    if (moreSearch == SearchKind::OwnBooks) buildSearchField();
    loadData({});
}

void MoreSearchResultController::styleTable() {
    const bool mayListOwn = moreSearch == SearchKind::EBooks || moreSearch == SearchKind::OwnBooks;
    // Titles are for the kinds whose rows can fall into sections, such as own books before store
    // books, or VIP books before e-books.
    if (mayListOwn || moreSearch == SearchKind::VipBooks)
        proxy->setSectionViewType(ZQ50TableViewWithSectionProxy::TitleHeader);
    if (moreSearch == SearchKind::Channels) return;
    const double right = moreSearch == SearchKind::Bars ? 10 : 0;
    // Bars are inset by 10 on both sides, e-books and own books by 10 on the left, and the other
    // kinds by 0. Channels have returned above and keep the table's default.
    tableView->setSeparatorInset({mayListOwn ? 10 : right, 0, right, 0});
}

bool MoreSearchResultController::standsAlone() const {
    // True when the page was pushed by itself. Held by another controller, it leaves the
    // navigation bar to the page around it.
    return qobject_cast<UINavigationController*>(parentViewController());
}

void MoreSearchResultController::viewWillAppear(bool animated) {
    ZQTableContentViewController::viewWillAppear(animated);
    if (standsAlone()) navigationController()->setNavigationBarHidden(true, animated);
}

void MoreSearchResultController::viewWillDisappear(bool animated) {
    ZQTableContentViewController::viewWillDisappear(animated);
    if (standsAlone()) navigationController()->setNavigationBarHidden(false, animated);
}

// The user's own books

void MoreSearchResultController::buildSearchField() {
    // The field's bottom is tied to the table's top, so it takes what is left under the status
    // bar: 64 - 20 = 44.
    constexpr double statusBarHeight = 20, headerHeight = 64;
    tableViewTopConstraint->setConstant(headerHeight);
    tellOfDownloadFailures(this);
    promptEdgeInsets.setTop(headerHeight);

    const auto searchView = ZQShareSearchMaskView::maskView();
    searchView->layer()->setZPosition(10000);
    searchView->textfield->setPlaceholder("搜索我的书籍");
    // Filled in before searchBlock is set, so this text can't start a search through it; buildUI
    // does the first load.
    searchView->textfield->setText(searchWord);
    searchView->removeGestureRecognizer(searchView->gestureRecognizers().first().get()); // it covers nothing
    view()->addSubview(searchView);
    NSLayoutConstraint::activate({searchView->topAnchor() == view()->topAnchor() + statusBarHeight,
                                  searchView->leftAnchor() == view()->leftAnchor(),
                                  searchView->rightAnchor() == view()->rightAnchor(),
                                  searchView->bottomAnchor() == tableView->topAnchor()});
    searchView->searchBlock = [this](const QString& text) { searchOwnBooks(text); };
    searchView->enterSearchBlock = [this](const QString&) {
        SaveSearchRecord::saveSearchHistory(searchWord);
    };
    searchView->cancelBlock = [this] {
        view()->endEditing();
        ZQRoute::route().popView(this);
    };
}

void MoreSearchResultController::searchOwnBooks(const QString& text) {
    const QString word = text.trimmed();
    // Too long a word is refused before anything changes, so the old word and its rows stay.
    if (word.size() > SearchWord::longest) {
        ZQHUD::alertWithMessage(SearchWord::tooLong, view());
        return;
    }
    searchWord = word;
    loadData({});
    if (word.isEmpty()) setError({}); // nothing was asked for, so nothing is missing
}

void MoreSearchResultController::showDownloaded(const Ref<ZQEBook>& book) {
    if (!book) return;
    const QList<TableSection> sections = proxy->sections();
    for (int section = 0; section < sections.size(); ++section) {
        if (sections[section].sectionInfo != SearchRows::ownSection) continue;
        for (const auto& row : sections[section].models) {
            // ownBookIdOf reads the id of both shelf and cloud records, so a cloud book's row is
            // found too and gets the shelf record in its place.
            if (ownBookIdOf(row->model) != book->bookId) continue;
            row->model = QVariant::fromValue(book);
            proxy->updateViewModelAtIndexPath({section, row->nIndexInSection}); // which keeps its height
        }
    }
}

// Loading

void MoreSearchResultController::loadData(const QVariant& cursor) {
    loadingPage = cursor.toInt();
    // Deletions move the remaining results up, so later pages begin earlier: page 2 after 3
    // deletions asks for 37 to 57 instead of 40 to 60.
    const qint64 start = loadingPage == 0 ? 0 : loadingPage * resultsPerPage - deletedRows;
    const qint64 end = start + resultsPerPage;
    const auto search = [&](SearchBusiness::ResultType type) {
        showLoading(searchBusiness->searchMoreWithString(searchWord, start, end, type));
    };
    switch (moreSearch) {
    case SearchKind::Channels:
        return search(SearchBusiness::Channels);
    case SearchKind::Articles:
        return search(SearchBusiness::Articles);
    case SearchKind::Bars:
        return search(SearchBusiness::Bars);
    case SearchKind::OwnBooks:
        return searchBusiness->searchLocalBookWithString(searchWord, enterFrom);
    default:
        showLoading(searchBooks(start, end));
    }
}

AsyncTask<> MoreSearchResultController::searchBooks(qint64 start, qint64 end) {
    BookSearchBusiness& books = *bookSearchBusiness;
    books.begin = start;
    books.end = end;
    books.inputStr = searchWord;
    books.rankType = bookRankType;
    books.isAsc = isAsc;
    books.searchResultType = moreSearch;
    books.categoryId = categoryCode;
    books.from = enterFrom;
    return books.searchBookInfoList().continueWith(this, [=, this](const BookSearchBusiness::Search& search) {
        // A cancelled search has nothing to report, and a failed later page has already given its
        // notice.
        if (search.isCancelled() || (search.error() && start != 0)) return;
        // Success without an answer means nothing was asked, for example for an empty word. No
        // rows were published then, so showRows can't set the empty prompt and it is set here.
        if (search.succeeded() && !search.result()) setError(ZQBusiness::emptyError());
        emit didSearch(bookSearchBusiness->categoryInfoList());
    });
}

void MoreSearchResultController::showRows(const QVariant& result) {
    // An invalid value is the business clearing its result before a new search; the old rows stay
    // in the table until an answer comes.
    if (!result.isValid()) return;
    const auto rows = result.value<CellViewModels>();
    const bool isFirstPage = loadingPage == 0;
    if (isFirstPage) {
        // A new first page is counted from the list as it stands after the deletions, so the
        // correction starts again at 0.
        deletedRows = 0;
        proxy->reset();
        tableView->setContentOffset({});
    }
    dataSource.send(rows);
    setBegin(loadingPage + 1);
    // A page of 20 rows or more suggests another, while 19 end the list. Own books have no further
    // pages.
    setHasMoreData(rows.size() >= resultsPerPage && moreSearch != SearchKind::OwnBooks);
    // An empty later page is just the end of the list, not an error; rows that do arrive clear an
    // older error.
    setError(isFirstPage && rows.isEmpty() ? ZQBusiness::emptyError() : Error());
}

void MoreSearchResultController::dropDeleted(const Deeds& deleted) {
    CellViewModels left = proxy->cellViewModels;
    const auto isDeleted = [&](const Ref<ZQ50TableViewCellViewModel>& row) {
        // The id has to match and so does the kind: when a post is deleted, an article with the
        // same id stays, and the reverse.
        const auto found = refIn<SearchDigestList>(row->model);
        return found && found->digestId == deleted.id &&
               (found->digestType.toInt() == ArticleKind::Post) == (deleted.type == StoreUpType::post);
    };
    const qsizetype count = left.removeIf(isDeleted);
    if (count == 0) return;
    deletedRows += count;
    // The proxy adds what it is sent to its rows, so it is emptied before the remaining ones go in
    // again. showRows is not involved, and the next page's number stays as it was.
    proxy->reset();
    dataSource.send(left);
    // With no rows left the first page is asked for again, which can bring new results or the
    // empty prompt.
    if (left.isEmpty()) loadData({});
}

ZQPromptMetadata MoreSearchResultController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_sousuo", "哎呦，没找到你想要的"};
}

void MoreSearchResultController::loadWhatFailed() {
    // Inside another page the list asks for a refresh by notification instead of loading again
    // itself.
    if (standsAlone()) return ZQTableContentViewController::loadWhatFailed();
    NotificationCenter::shared().post(SearchPageShouldRefreshNotification);
}

void MoreSearchResultController::handleCellEvent(const CellEvent& event) {
    const auto cell = qobject_cast<ZQ50TableViewCell*>(event.cell.get());
    if (!cell || event.number != CellEvent::Selected) return;
    SaveSearchRecord::saveSearchHistory(searchWord);
    view()->endEditing();
    // ownBookIdOf gives a null string for store records, bars, channels and articles, and those
    // open from here through SearchLinks.
    if (qobject_cast<MoreRelateCell*>(cell) || !ownBookIdOf(cell->model()).isNull())
        NotificationCenter::shared().post(ClickBookInSearch, cell,
                                          {{"event", QVariant::fromValue(event.parameters)}});
    else
        SearchLinks::open(cell->model(), searchWord, event.indexPath.row);
}

#include "moc_MoreSearchResultController.cpp"
