/*
 * Runs the search page: a field on top and below it either a table of words or the results, which
 * cover the table. While the user types, searchKeyWord follows the field and fetchWords asks for
 * suggestions, or for hot words when it is empty; the answers come back as signals and fill the
 * table. Return, a suggestion, a hot word or a record goes on to showResults, which hands the word
 * to swapController. Editing the field again hides the results and fetches the words anew.
 */
#include "app/Search/Words/SearchController.h"

#include "app/Search/Cells/SearchBookCell.h"
#include "app/Search/Cells/SearchResultCells.h"
#include "app/Search/Notifications.h"
#include "app/Search/Results/MoreSearchResultController.h"
#include "app/Search/Words/WordCells.h"
#include "app/Services/Library/Cloud/ZQCloudShelfHelper.h"
#include "app/Services/Library/Download/DownloadFailures.h"
#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/BookTap.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Services/Search/SaveSearchRecord.h"
#include "app/Services/Search/SearchKinds.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(SearchController)

Schemes SearchController::schemes() const {
    return {{"enterFrom", {Scheme::Required, "NSInteger"}},
            {"inComingSearchWord", {Scheme::Optional, "NSString"}},
            {"searchType", {Scheme::Optional, "NSInteger"}}};
}

void SearchController::buildData() {
    ZQTableContentViewController::buildData();
    const auto command = CellEvent::command(this, [this](const CellEvent& event) { handleCellEvent(event); });
    proxy = make<ZQ50TableViewWithSectionProxy>(tableView.get(), dataSource.signal(), 60, command);
    proxy->setSectionViewType(ZQ50TableViewWithSectionProxy::TitleHeader);
    proxy->showsWholeLists = true;

    SearchBusiness* words = searchBusiness.get();
    // Hot words and suggestions share one table, so whichever list changed last is the one that
    // shows.
    connect(words, &SearchBusiness::hotWordsChanged, this, [=, this] { showWords(words->hotWords()); });
    connect(words, &SearchBusiness::sugsArrayChanged, this, [=, this] { showWords(words->sugsArray()); });
    connect(words, &SearchBusiness::errorChanged, this, [this] {
        constexpr int weakNetwork = 4;
        // A failure to fetch words matters only while the words are visible; over the results its
        // prompt would be in the way.
        if (resultsView->isHidden()) setError({URLError::domain, weakNetwork});
    });
    tellOfDownloadFailures(this);
    NotificationCenter::shared().addObserver(this, ClickBookInSearch, [this](const Notification& click) {
        // Each search page in the stack observes this notification, so without the check one tap
        // would be handled by all of them.
        if (isTopmostSearch()) handleCellEvent(CellEvent(click.userInfo["event"].value<Tuple>()));
    });
}

void SearchController::buildUI() {
    ZQTableContentViewController::buildUI();
    buildHeader();
    // Must exist before a kind is chosen below, since selectKind uses it.
    swapController = make<SearchSwapController>();
    swapController->enterFrom = enterFrom;
    embedChild(*this, swapController, *resultsView);
    if (const std::optional<int> kind = kindOfEntry()) searchView->configTypeIndex(*kind);

    // Null means that no word was passed, and the user starts by typing. An empty word that is not
    // null still goes straight to the results.
    if (inComingSearchWord.isNull()) {
        searchView->textfield->becomeFirstResponder();
        return;
    }
    takeWord(inComingSearchWord);
    showResults(inComingSearchWord);
}

void SearchController::viewWillAppear(bool animated) {
    ZQTableContentViewController::viewWillAppear(animated);
    if (navigationController()) navigationController()->setNavigationBarHidden(true, animated);
    // Coming back to typed text or to results leaves them as they are; hot words are fetched only
    // for an empty page.
    if (searchKeyWord.isEmpty() && resultsView->isHidden()) searchBusiness->fetchHotWords();
}

void SearchController::viewWillDisappear(bool animated) {
    ZQTableContentViewController::viewWillDisappear(animated);
    if (UINavigationController* navigation = ZQRoute::route().navigationController())
        navigation->setNavigationBarHidden(false, animated);
}

// The header

void SearchController::buildHeader() {
    searchView = ZQBookSearchMaskView::maskView();
    searchView->layer()->setZPosition(10000);
    view()->addSubview(searchView);
    NSLayoutConstraint::activate({searchView->topAnchor() == view()->topAnchor(),
                                  searchView->leftAnchor() == view()->leftAnchor(),
                                  searchView->rightAnchor() == view()->rightAnchor(),
                                  searchView->bottomAnchor() == resultsView->topAnchor()});
    searchView->selectSearchTypeBlock = [this](int kind) { selectKind(kind); };
    searchView->searchBlock = [this](const QString& text) { textChanged(text); };
    searchView->enterSearchBlock = [this](const QString& text) { returnPressed(text); };
    searchView->clearBlock = [this] { textChanged({}); };
    searchView->beginEditingBlock = [this] { comeBackToWords(); };
    searchView->cancelBlock = [this] { cancel(); };
}

std::optional<int> SearchController::kindOfEntry() const {
    switch (enterFrom) {
    case SearchEntry::General:
    case SearchEntry::WithWord:
        return SearchKind::EBooks;
    case SearchEntry::Channels:
        return SearchKind::Channels;
    case SearchEntry::VipPage:
        return SearchKind::VipBooks;
    case SearchEntry::WithKind:
        return searchType;
    default:
        // No kind: buildUI then leaves the choice in searchView untouched.
        return {};
    }
}

void SearchController::selectKind(int kind) {
    // Stored before searchSug is called, because fetchWords sends the kind along with the word.
    searchType = kind;
    swapController->setSearchType(kind);
    searchView->lblBookType->setText(SearchKind::titles.value(kind));
    if (searchView->textfield->isFirstResponder()) searchView->searchSug();
}

void SearchController::textChanged(const QString& text) {
    const QString word = text.trimmed();
    // Spaces at the ends don't count. When the word is too long, the last accepted word and its
    // suggestions stay in place.
    if (word.size() > SearchWord::longest) {
        ZQHUD::alertWithMessage(SearchWord::tooLong, view());
        return;
    }
    hideResults();
    // Clearing the field arrives here as an empty text, which makes fetchWords turn to the hot
    // words.
    searchKeyWord = word;
    fetchWords();
}

void SearchController::returnPressed(const QString& text) {
    searchKeyWord = text.trimmed();
    SaveSearchRecord::saveSearchHistory(searchKeyWord);
    showResults(searchKeyWord);
    // Fetched after the results are shown: if this fails, the error handler finds them visible and
    // raises no prompt.
    fetchWords();
}

void SearchController::cancel() {
    view()->endEditing();
    swapController->bookCategoryView->setHidden(true);
    ZQRoute::route().popView(this);
}

// Words and results

// Those below the results may be of another word, or missing: one can come here with a word.
void SearchController::comeBackToWords() {
    if (resultsView->isHidden()) return;
    hideResults();
    fetchWords();
}

void SearchController::fetchWords() {
    // Without a word there is nothing to suggest for.
    if (searchKeyWord.isEmpty()) return searchBusiness->fetchHotWords();
    searchBusiness->fetchSuggestWordsWithKeyWord(searchKeyWord, searchType);
}

void SearchController::showWords(const CellViewModels& rows) {
    // Words that arrive replace the prompt of an earlier failure, and the list starts at its top
    // instead of where the previous one was scrolled to.
    setError({});
    dataSource.send(rows);
    tableView->setContentOffset({});
}

void SearchController::takeWord(const QString& word) {
    searchKeyWord = word;
    searchView->textfield->setText(word);
    view()->endEditing();
}

void SearchController::showResults(const QString& word) {
    setError({}); // its prompt would lie over them
    resultsView->setHidden(false);
    // swapController reloads on the change of its word, so nothing else has to start the search.
    swapController->setSearchKeyWord(word);
}

// Taps

// A book's page can open a second search above this one.
bool SearchController::isTopmostSearch() {
    if (!navigationController()) return false;
    // The stack runs from bottom to top, so the last match wins: with a search, a book page and a
    // second search, only the second gets true.
    const SearchController* topmost = nullptr;
    for (const Ref<UIViewController>& page : navigationController()->viewControllers())
        if (const auto search = qobject_cast<SearchController*>(page.get())) topmost = search;
    return topmost == this;
}

void SearchController::handleCellEvent(const CellEvent& event) {
    if (event.number == CellEvent::Selected) return rowTapped(event.cell.get());
    // Relies on the order of the WordEvent values: records come first, hot words from LeftHotWord
    // on, with nothing else between LeftRecord and RightHotWord.
    if (event.number >= WordEvent::LeftRecord && event.number <= WordEvent::RightHotWord)
        return wordTapped(event.parameters.fourth().toString(), event.number >= WordEvent::LeftHotWord);
    if (event.number != WordEvent::Suggestion) return;
    // Takes it for granted that this event is sent by a SearchSugsCell; the word is read from the
    // cell, not from the parameters.
    takeWord(refIn<SearchSugsCell>(event.sender)->word());
    showResults(searchKeyWord);
    fetchWords();
}

void SearchController::wordTapped(const QString& word, bool isHotWord) {
    if (!word.isEmpty() && word.size() <= SearchWord::longest) takeWord(word);
    // A record comes from the history already, so only a hot word is saved here, after takeWord
    // has made it the current word.
    if (isHotWord) SaveSearchRecord::saveSearchHistory(searchKeyWord);
    showResults(word);
}

void SearchController::rowTapped(UITableViewCell* cell) {
    SaveSearchRecord::saveSearchHistory(searchKeyWord);
    view()->endEditing();
    if (const auto book = qobject_cast<SearchBookCell*>(cell)) return openOwnBook(*book);
    if (qobject_cast<ClearRecordCell*>(cell)) {
        // Comes after the save at the top, so the word that was just saved is cleared too.
        // Fetching the hot words then rebuilds the list.
        SaveSearchRecord::clearAllRecord();
        searchBusiness->fetchHotWords();
    } else if (qobject_cast<MoreRelateCell*>(cell)) {
        const auto more = make<MoreSearchResultController>();
        // The page is told its kind, word and entry before it is pushed, so that they are in place
        // when it is built.
        more->moreSearch = SearchKind::OwnBooks;
        more->searchWord = searchKeyWord;
        more->enterFrom = enterFrom;
        ZQRoute::route().pushView(more);
    }
}

void SearchController::openOwnBook(SearchBookCell& cell) {
    const auto cloudBook = refIn<ZQCloudBook>(cell.model());
    // The row holds either a book from the cloud, which is converted first, or one from the shelf.
    // A row with neither does nothing.
    const Ref<ZQEBook> shown =
        cloudBook ? ZQCloudShelfHelper::eBookWithCloudBook(*cloudBook) : refIn<ZQEBook>(cell.model());
    if (!shown) return;
    const Ref<ZQEBook> onShelf = ZQShelfInterface::eBookFromShelf(shown->bookId);
    // A cloud book may well be missing from the shelf, so this applies only to a row that came
    // from there; the user gets the results for his word instead.
    if (!cloudBook && !onShelf) return showResults(searchKeyWord); // it has left the shelf meanwhile

    // The shelf's own copy is preferred to the one made for the row, which may be older or only
    // converted from the cloud.
    const Ref<ZQEBook> book = onShelf ? onShelf : shown;
    const bool isReady = onShelf && !mustComeFirst(*onShelf);
    if (isReady) cell.downLoadButton->setHidden(true);
    // A serial opens even when it is not on the shelf or not ready. Any other book that isn't
    // ready is fetched below and does not open from this tap.
    if (isReady || book->isSerial()) return openBook(book, this);
    ZQHUD::alertWithMessage("《" + book->name + "》下载中...");
    cell.showDownloading();
    fetchBook(book);
}

#include "moc_SearchController.cpp"
