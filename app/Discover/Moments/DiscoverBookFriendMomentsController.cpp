/*
 * Runs the page of moments: it loads them through its business and sends each cell event to the
 * page or service it belongs to. buildData connects the business and the table, buildUI starts the
 * first load, and loadData serves later pages as well. Events arrive in handleTableCellEvent,
 * which deals with pictures and authors itself and divides the rest between posts and articles.
 */
#include "app/Discover/Moments/DiscoverBookFriendMomentsController.h"

#include "app/Common/UserInfo.h"
#include "app/Discover/Moments/DiscoverBookFriendMomentCell.h"
#include "app/Links/BarPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/Links/UserPages.h"
#include "app/Services/Posting/Deletions.h"
#include "app/Services/Posting/Praising.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "app/ZQ50UI/Widgets/PictureViewer.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(DiscoverBookFriendMomentsController)

namespace {
using MomentCell = DiscoverBookFriendMomentCell;

// Opens the viewer on the tapped picture. A post brings its whole list, an article a list of one.
// An index past the end gives an empty address through value(), so a tap there does nothing, as
// does a tap on a picture without an address.
void browsePictures(const MomentCell& cell, int index) {
    const auto post = refIn<ZQBFMPostInfo>(cell.model());
    const QStringList addresses =
        post ? post->imgList : QStringList{refIn<ZQBFMArticleInfo>(cell.model())->pic1Path};
    if (!addresses.value(index).isEmpty())
        PictureViewer::showPictures(addresses, index, *cell.pictureViews[index]);
}

// A source with a column name opens that column, any other nonzero source opens the channel, and
// zero opens nothing.
void openSourceOfArticle(TargetSource::Kind source, const QString& channelId) {
    if (!columnName(source).isNull())
        openColumnPage(source);
    else if (source)
        openChannelPage(channelId);
}
}

void DiscoverBookFriendMomentsController::buildData() {
    // Set before the base class builds its data, so that the business is already in place when
    // that code runs.
    business = bookFriendMomentsBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 250;
    dropDeleted(*this);
}

void DiscoverBookFriendMomentsController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    // An empty cursor asks for the newest moments, and so does the button of the empty prompt.
    loadData({});
}

void DiscoverBookFriendMomentsController::loadData(const QVariant& cursor) {
    showLoading(bookFriendMomentsBusiness->getBookFriendMoments(cursor));
}

ZQPromptMetadata DiscoverBookFriendMomentsController::promptMetadataForError(int code) {
    // Only the empty list has a prompt of its own here; other codes get empty metadata.
    if (code != emptyResult) return {};
    return {"blank_wodedushu_shuyou",
            "小伙伴没有动态？快去【发攻略】或者【加书友】吧，盆友们一起嗨起来~",
            {"戳我来刷新吖~", [this] { loadData({}); }}};
}

void DiscoverBookFriendMomentsController::handleTableCellEvent(const CellEvent& event) {
    const auto* cell = qobject_cast<MomentCell*>(event.cell.get());
    if (!cell) return;
    // Picture and author taps mean the same for both kinds of moment, so they are settled before
    // the kind is looked at.
    if (event.number == MomentCell::Picture) return browsePictures(*cell, event.parameters.fourth().toInt());
    if (event.number == MomentCell::Author) return openPersonalPage(cell->moment()->pubCustId);
    if (const auto post = refIn<ZQBFMPostInfo>(cell->model())) return handlePostEvent(*post, event.number);
    // What is left must be an article, since the model is dereferenced unchecked. A new kind of
    // moment needs its own branch before this line.
    handleArticleEvent(*refIn<ZQBFMArticleInfo>(cell->model()), event.number);
}

void DiscoverBookFriendMomentsController::handlePostEvent(ZQBFMPostInfo& post, int event) {
    switch (event) {
    case MomentCell::Praise:
        return void(sendPraise(post.deeds));
    case MomentCell::SourceOfPost:
        return openBarPage({.barId = post.barId});
    case MomentCell::Comments:
    // Selecting the row and tapping the comment button lead to the same post page. Events without
    // a case, such as SourceOfArticle, are ignored for a post.
    case CellEvent::Selected:
        // A postType of zero is opened as Ordinary, while any other value is passed on as it is.
        return openPostPage({.id = post.digestId.toLongLong(),
                             .kind = post.postType ? post.postType : qint64(BarPostListModel::Ordinary)});
    }
}

void DiscoverBookFriendMomentsController::handleArticleEvent(ZQBFMArticleInfo& article, int event) {
    const TargetSource::Kind source = targetSourceOfArticleType(article.type);
    switch (event) {
    case MomentCell::Praise:
        // Praise of an article needs its source, so the tap is dropped when the type of the
        // article maps to none.
        if (source) sendPraise(article.deeds, source);
        return;
    case MomentCell::SourceOfArticle:
        return openSourceOfArticle(source, article.channelId);
    // Unlike selecting the row, this asks the article page to show the comments.
    case MomentCell::Comments:
        return openArticlePage({.source = source,
                                .id = article.digestId,
                                .channelId = article.channelId,
                                .showsComments = true});
    case CellEvent::Selected:
        return openArticlePage({.source = articleTypeOfNewType(article.type),
                                .id = article.digestId,
                                .channelId = article.channelId});
    }
}

#include "moc_DiscoverBookFriendMomentsController.cpp"
