#include "app/Reader/Search/ZQBookInnerSearchController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/BookPages.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Services/OpenBooks/Kernel/ChosenCharacters.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBookInnerSearchController)
REGISTER_CLASS(ZQReaderSearchResultCell)

namespace {
ZQReaderSettingValues::PageColors currentColors() {
    return ZQReaderSettingValues::pageColors(ZQGlobal::getReaderNightModeState());
}
}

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

// It may have become night since the last visit.
void ZQBookInnerSearchController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    const auto colors = currentColors();
    view()->setBackgroundColor(colors.page);
    countLabel->setTextColor(colors.text);
    noResultLabel->setTextColor(colors.title);
    for (const Ref<UIButton>& button : webButtons) {
        button->setBackgroundColor(colors.row, UIControl::Normal);
        button->setTitleColor(colors.title);
        button->layer()->setBorderColor(colors.line);
    }
    tableView->setSeparatorColor(colors.line);
    tableView->reloadData();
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
    if (!search.results().isEmpty()) return;
    search.clear();
    emptyList();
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
}

void ZQBookInnerSearchController::emptyList() {
    listedRows = 0;
    noResultLabel->setHidden(true);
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
    const auto colors = currentColors();
    cell->setBackgroundColor(colors.row);
    labels.chapterNameLabel->setTextColor(colors.title);
    labels.contentLabel->setTextColor(colors.text);
    labels.chapterNameLabel->setText(inChosenCharacters(chapterNameOf(result)));
    labels.contentLabel->setAttributedText(result.attributedContent());
    return cell;
}

void ZQBookInnerSearchController::didSelectRow(UITableView*, const NSIndexPath& path) {
    tableView->deselectRow(path, true);
    emit didClickedSearchResultAtIndex(path.row);
}

#include "moc_ZQBookInnerSearchController.cpp"
