/*
 * Loads the recommended tags, lets the reader toggle them and fetches bars and books for the
 * chosen ones. The page can end by the way out, a time limit, a failure or success, and these all
 * go through removeColdStartPage(), which completes the task that showColdStartView() returned.
 * coldStartKey decides whether the page is offered again, so it is written only where that should
 * stop.
 */
#include "app/Start/FirstRun/ColdStartTagSelectionView.h"

#include "app/Home/Notifications.h"
#include "app/Home/Rewards/ZQActivityHandler.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Start/FirstRun/ColdStartTagCollectionCell.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UINib.h"
#include "platform/ui/input/DeskKeys.h"

REGISTER_CLASS(ColdStartTagSelectionView)

namespace {
const QString coldStartKey = "codeStartKey";
constexpr double patience = 10; // seconds; a network that leads nowhere must not keep the reader here

void offerBarsAtHome(const QList<Ref<BarTagModel>>& bars) {
    QVariantList entries;
    // Bars without an id are left out, and when none remains nothing is posted.
    for (const Ref<BarTagModel>& bar : bars)
        if (!bar->barId.isEmpty())
            entries << QVariantMap{{"msgId", bar->barId},         {"title", bar->barName},
                                   {"description", bar->barDesc}, {"subTitle", ""},
                                   {"icon", bar->barImgUrl},      {"type", "bar"}};
    if (!entries.isEmpty())
        NotificationCenter::shared().post(AddTagOnHomePageNotification, nullptr, {{"bars", entries}});
}

void putOnShelf(const BookTagModel& media) {
    const auto book = make<ZQEBook>();
    book->bookId = media.mediaId;
    book->saleId = media.saleId;
    book->name = media.title;
    book->cover = media.coverPic;
    book->author = media.authorPenname;
    book->desc = media.descs;
    book->docType = media.docType;
    book->mediaType = media.mediaType;
    book->categoryId = ZQShelfInterface::categoryIdForCategory(media.categorys);
    // Only kinds that are read by chapter get a type and count as downloaded here; other books
    // keep the defaults of ZQEBook for both.
    if (const int kind = media.mediaType.toInt(); MediaType::isReadByChapter(kind)) {
        book->type = ZQEBook::typeWhenOwned(kind, media.isFull == 1);
        book->downloadState = ZQEBook::Downloaded;
    }
    ZQShelfInterface::addBookToBookShelf(*book);
}

void handleBarAndBook(const TagDetailContentRequest& content) {
    offerBarsAtHome(content.barList);
    for (const Ref<BookTagModel>& media : content.bookList)
        if (!media->mediaId.isEmpty()) putOnShelf(*media);
}
}

bool ColdStartTagSelectionView::hasShowedColdStartView() {
    return UserDefaults::standard().contains(coldStartKey);
}

AsyncTask<> ColdStartTagSelectionView::showColdStartView() {
    if (hasShowedColdStartView()) {
        // The page makes this check when it goes; without a page it has to be made here.
        ZQActivityHandler::checkIfHasActivity();
        return AsyncTask<>::withValue({});
    }
    const auto page = UINib::view<ColdStartTagSelectionView>("ColdStartTagSelectionView");
    // The plain pointer keeps the handler from adding a reference of its own to the page. Leaving
    // before the tags have come writes no mark, so the next start offers the page again.
    setWayOut(*page, page, [page = page.get()] {
        if (!page->tagList.isEmpty())
            UserDefaults::standard().set(coldStartKey, true); // a choice was offered
        page->removeColdStartPage();
    });
    coverScreen(page);
    page->buildUI();
    page->loadTags();
    return page->gone;
}

void ColdStartTagSelectionView::buildUI() {
    btnFinish->setBackgroundColor(Qt::white, UIControl::Normal);
    btnFinish->setBackgroundColor({144, 151, 163}, UIControl::Disabled);
    tagCollection->setDataSource(this);
    tagCollection->setDelegate(this);
}

void ColdStartTagSelectionView::loadTags() {
    ZQHUD::loadingWithMessage({}, this);
    // Once tags have arrived the timer does nothing, and the reader may take as long as they like
    // to choose.
    mainQueueAfter(patience, this, [this] {
        if (tagList.isEmpty()) removeColdStartPage();
    });
    ZQ50API::loadRecommendTagList().continueWith(
        this, [this](const AsyncTask<Ref<RecommendTagRequest>>& task) {
            ZQHUD::hideHUDInView(this, true);
            if (task.succeeded()) tagList = task.result()->tagInfoVoList;
            // A failed request leaves the list empty, so it ends the page just as an empty answer
            // does.
            tagList.isEmpty() ? removeColdStartPage() : tagCollection->reloadData();
        });
}

Ref<UICollectionViewCell> ColdStartTagSelectionView::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const auto cell = tagCollection->dequeueReusableCell("ColdStartTagCollectionCell");
    const RecommendTagInfo& tag = *tagList[path.row];
    // The choice is looked up by the tag's id, not kept in the cell, which may have served another
    // row before.
    static_cast<ColdStartTagCollectionCell&>(*cell).showTag(tag.tagName, path.row,
                                                            selectedTagIds.contains(tag.tagId));
    return cell;
}

void ColdStartTagSelectionView::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    const QString id = tagList[path.row]->tagId;
    // A second tap takes the choice back: removeOne() is false only when the id wasn't there, and
    // then it is added.
    if (!selectedTagIds.removeOne(id)) selectedTagIds << id;
    // Comes after the change of selectedTagIds, because the reload asks cellForItem(), which reads
    // it.
    tagCollection->reloadItems({path});
    btnFinish->setEnabled(!selectedTagIds.isEmpty());
}

void ColdStartTagSelectionView::onClickSubmitButton() {
    ZQHUD::loadingWithMessage({}, this);
    // The limit runs from the tap and is cancelled by whichever answer comes first, good or bad.
    // When it strikes, no mark is written.
    Subscription givingUp = mainQueueAfter(patience, this, [this] { removeColdStartPage(); });
    ZQ50API::loadTagDetailContentList(selectedTagIds.join(','))
        .continueWith(this, [this, givingUp](const AsyncTask<Ref<TagDetailContentRequest>>& content) mutable {
            givingUp.cancel();
            ZQHUD::hideHUDInView(this, true);
            if (content.succeeded()) {
                handleBarAndBook(*content.result());
                // Written only after the bars and books were handed on. A failed request skips it,
                // so the tags are offered again at the next start unless another try works.
                UserDefaults::standard().set(coldStartKey, true);
                return removeColdStartPage();
            }
            const Error error = content.takeError();
            ZQHUD::alertWithMessage(error.message);
            if (error.domain != ZQAPI::domain)
                removeColdStartPage(); // a refusal may be mended by another try
        });
}

void ColdStartTagSelectionView::removeColdStartPage() {
    // The timers, the answers and the way out may each call this, some after the page has gone.
    // The first call wins, and the notifications are posted once.
    if (gone.isCompleted()) return;
    removeFromSuperview();
    ZQActivityHandler::checkIfHasActivity();
    NotificationCenter::shared().post(HomeShowGuideNotification);
    NotificationCenter::shared().post(BookShelfRefresh);
    // Last, so that whoever waits for the task goes on after the page is removed and the
    // notifications are posted.
    gone.complete();
}

#include "moc_ColdStartTagSelectionView.cpp"
