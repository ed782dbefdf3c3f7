#pragma once

#include "app/Home/Entries/HomeDeleteMsgView.h"
#include "app/Home/Feed/FeedController.h"
#include "app/Home/Feed/ZQHomeListBusiness.h"
#include "app/Home/Tab/HomeOverlays.h"
#include "app/Home/Tab/HomeTasks.h"
#include "app/Home/Tab/RecentBooksView.h"
#include "platform/ui/UIActivityIndicatorView.h"

// sb://Home: the first tab, with the books read last above the recommended feed. It is built at every start,
// mostly out of sight; what it has to say waits until it is shown.
class HomeController : public FeedController {
    Q_OBJECT
    FIELD(Ref<RecentBooksView>, headerView)
    FIELD(Ref<HomeActivityBanner>, authorsVoteImageView)
    FIELD(Ref<HomeHasNewMsgNotifView>, msgNotifView)
    FIELD(Ref<UIActivityIndicatorView>, waitingSign) // until there are first rows
public:
    void awakeFromNib() override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void showPromptViewForPromptType(int) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;
    void scrollViewDidScroll(UIScrollView* list) override;

    Q_SLOT void showNewArticles();

private:
    void start();
    void observeNotifications();
    void userChanged();
    void loadFeed(const QVariant& cursor);
    void showUserName();
    void showRecentBooks();
    void showGuideIfWanted();
    void askForActivity();
    void countNewArticles();
    void scrollToTop();
    bool isInSight() const { return tableView->window(); }

    void handleNotificationCellEvent(const CellEvent& event, const ZQFirstPageDigestList& item);
    void showDeleteButton(const CellEvent& event, const QString& articleId);
    void removeDeleteButton();

    const Ref<ZQHomeListBusiness> homeListBusiness = make<ZQHomeListBusiness>();
    const Ref<HomeTasks> tasks = make<HomeTasks>();
    Ref<HomeDeleteMsgView> deleteView;
    std::optional<QString> feedsUser;  // for whom the feed was asked; nobody after a failure
    std::optional<QString> storedUser; // whose stored feed has been shown until the first answer
    bool hasStarted = false;
    bool needsGoTop = false;
    bool wantsGuide = false;
};
