#include "app/Reader/Search/ZQBookInnerSearchController.h"

#include "app/Reader/Content/BookPages.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBookInnerSearchController)
REGISTER_CLASS(ZQReaderSearchResultCell)

void ZQBookInnerSearchController::buildUI() {
    ZQViewController::buildUI();
    noCareAD = true;
    searchField->setDelegate(this);
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    connect(&search, &BookSearch::found, this, &ZQBookInnerSearchController::showNewResults);
    connect(&search, &BookSearch::finished, this, &ZQBookInnerSearchController::showEndOfSearch);
    updateButtons();
}

void ZQBookInnerSearchController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    searchField->becomeFirstResponder();
}

void ZQBookInnerSearchController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    searchField->resignFirstResponder();
}

void ZQBookInnerSearchController::updateButtons() {
    const bool hasText = !searchField->text().isEmpty();
    clearButton->setHidden(!hasText);
    for (const Ref<UIButton>& button : webButtons)
        button->setEnabled(hasText);
}

void ZQBookInnerSearchController::clearBtnClicked() {
    searchField->setText("");
    updateButtons();
}

void ZQBookInnerSearchController::textDidChange() {
    constexpr int longestKeyword = 9;
    updateButtons();
    const QString text = searchField->text();
    if (!searchField->markedTextRange() && text.size() > longestKeyword)
        searchField->setText(cutToWholeCharacters(text, longestKeyword));
    if (!text.isEmpty()) return startSearch();
    search.clear();
    emptyList();
}

bool ZQBookInnerSearchController::textFieldShouldReturn(UITextField*) {
    startSearch();
    return true;
}

void ZQBookInnerSearchController::startSearch() {
    const QString text = searchField->text();
    if (text.isEmpty() || text == search.keyword()) return;
    search.start(kernel, text);
    emptyList();
    noResultLabel->setHidden(true);
}

void ZQBookInnerSearchController::emptyList() {
    listedRows = 0;
    tableView->reloadData();
    countLabel->setText("");
}

void ZQBookInnerSearchController::showNewResults() {
    tableView->setHidden(false);
    showCount();
    extendList();
}

// One letter can have a hundred thousand hits, so the table gets its rows only some way ahead of the eye.
void ZQBookInnerSearchController::extendList() {
    constexpr int lead = 100;
    const int atTop = int(tableView->contentOffset().y() / tableView->rowHeight());
    const int wanted = std::min(int(search.results().size()), atTop + 2 * lead);
    if (listedRows >= std::min(wanted, atTop + lead)) return;
    listedRows = wanted;
    tableView->reloadData();
}

void ZQBookInnerSearchController::showEndOfSearch() {
    if (!search.results().isEmpty()) return;
    showCount();
    noResultLabel->setHidden(false);
    tableView->setHidden(true);
}

void ZQBookInnerSearchController::showCount() {
    countLabel->setText(QString("共有%1条搜索结果").arg(search.results().size()));
}

// While the book's pages are counted, asking for the page would take as long as laying it out.
QString ZQBookInnerSearchController::chapterNameOf(const ZQBookInnerSearchResult& result) const {
    if (!kernel || kernel->isComputePages()) return result.outline->text;
    return BookPages(kernel).entryNameAt(*result.outline, int(result.keywordRange.location));
}

Ref<UITableViewCell> ZQBookInnerSearchController::cellForRow(UITableView*, const NSIndexPath& path) {
    const Ref<UITableViewCell> cell = tableView->dequeueReusableCell("SearchResultCell");
    const auto& labels = static_cast<ZQReaderSearchResultCell&>(*cell);
    const ZQBookInnerSearchResult& result = *search.results()[path.row];
    labels.chapterNameLabel->setText(chapterNameOf(result));
    labels.contentLabel->setAttributedText(result.attributedContent());
    return cell;
}

void ZQBookInnerSearchController::didSelectRow(UITableView*, const NSIndexPath& path) {
    tableView->deselectRow(path, true);
    emit didClickedSearchResultAtIndex(path.row);
}

#include "moc_ZQBookInnerSearchController.cpp"
