#pragma once

#include "app/Discover/Article/ArticleActions.h"
#include "app/Discover/Article/ArticleBody.h"
#include "app/Discover/Article/ArticleHeaderView.h"
#include "app/Shared/Comments/CommentPageController.h"
#include "app/Shared/Sharing/Weibo/WeiboShare.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/web/JavaScriptBridge.h"

// sb://Discover/DiscoverDetailViewController: an article, what is related to it, and its comments. See
// openArticlePage.
class DiscoverDetailViewController : public CommentPageController, public Routable, public LongWeiboSource {
    Q_OBJECT
    FIELD(QVariant, articleInfo) // any object with "articleID", "articleType" and "channelID"
    FIELD(bool, bGotoComment)
    FIELD(quint64, enterFrom)
    FIELD(Ref<ArticleHeaderView>, header)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void viewWillAppear(bool animated) override;
    UIImage getScreenshotOfWebview() override;

private:
    void connectInputBar();
    void loadForNewUser();
    void loadArticle();
    void leaveNoEmptyStrip(const CellViewModels& leading); // when no books come
    void showArticle();
    AsyncTask<> showBody();
    void leaveRoomForBody(double height);
    void setBodyHeight(double height);
    void showBarButton();
    void gotoCommentPos();
    void withoutKeyboard(const std::function<void()>& act); // a moment later, when it has to go first

    void barButtonTapped();
    Q_SLOT void openChannel();
    Q_SLOT void followTapped() { actions->followOrUnfollow(header); }
    Q_SLOT void openBook();
    Q_SLOT void goStrategyVC();

    CommentTarget commentTarget() const override;
    QString replyPlaceholder(const QString& name, bool) const override { return "回复" + name; }
    Ref<Deeds> deeds() const override;
    void renewDeeds() override;
    void reportTaken() override;
    void handleTableCellEvent(const CellEvent& event) override;
    void insertCommentCell(const Ref<ZQ50TableViewCellViewModel>& row) override;
    int firstCommentRow() const; // the number of rows when there is none

    bool isGuide() const { return address.articleType == TargetSource::BookGuide; }

    const Ref<DiscoverDetailBusiness> detail = make<DiscoverDetailBusiness>();
    const Ref<UIButton> collectButton = make<UIButton>(QRectF(0, 0, 36, 44)); // deletes, for who may
    const Ref<UIBarButtonItem> collectItem = make<UIBarButtonItem>(Ref<UIView>(collectButton));
    ArticleAddress address;
    Ref<ArticleActions> actions;
    Ref<ArticleBody> body;
    Ref<JavaScriptBridge> bridge;
    AsyncTask<> bodyShown = AsyncTask<>::cancelled();
    bool keepsBody = false;   // when the article comes anew
    double commentPlace = -1; // to which the page has scrolled by itself
    Subscription following;
};
