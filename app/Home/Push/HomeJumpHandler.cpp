/*
 * Turns a message into the screen it points to. jumpWithSourceInfo brings a stored message or a
 * pushed map to one form, and jump then chooses by type: some types have a page or an action of
 * their own, and the rest go through moduleType and jumpByRouteWithId, which open a routed page by
 * its id. jumpToPost and jumpToArticle can also be called directly, for messages whose target is
 * already known to be a post or an article.
 */
#include "app/Home/Push/HomeJumpHandler.h"

#include "app/Common/UserInfo.h"
#include "app/Home/Centre/ZQHomeNotificationDetailViewController.h"
#include "app/Home/Messages/ZQHomeBellBusiness.h"
#include "app/Links/BarPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/Links/MyLists.h"
#include "app/Links/PlanPages.h"
#include "app/Links/UserPages.h"
#include "app/Links/WebPage.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "app/Services/WebPages/WebPageLinks.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Route/ZQRouteInfo.h"
#include "platform/core/Properties.h"

namespace {

// Keys that are absent become empty strings, so the checks for emptiness further on also cover a
// payload that lacks them.
Ref<ZQHomeMsgDBModel> messageOf(const QVariantMap& fields) {
    const auto message = make<ZQHomeMsgDBModel>();
    message->type = fields["type"].toString();
    message->column_msgId = fields.value("msgId", "").toString();
    message->title = fields.value("title", "").toString();
    message->descriprionContent = fields.value("description", "").toString();
    message->time = fields.value("time", "").toString();
    message->subId = fields.value("subId", "").toString();
    return message;
}

// A title or a description alone is enough for the page; only with neither does it stay closed.
void openNotice(const ZQHomeMsgDBModel& notice) {
    if (notice.title.isEmpty() && notice.descriprionContent.isEmpty()) return;
    ZQRoute::route().pushView(
        make<ZQHomeNotificationDetailViewController>(),
        {{"title", notice.title}, {"content", notice.descriprionContent}, {"time", notice.time}});
}

void jump(const Ref<ZQHomeMsgDBModel>& message, const QString& pageTitle) {
    const QString &type = message->type, &id = message->column_msgId;
    // The order matters for types with a condition. A "system_push" without an id fails its own
    // test and runs on to the last branch, where the empty id makes jumpByRouteWithId return
    // without opening anything.
    if (type == "activity") {
        // Without a token the message is dropped here; it doesn't fall through to the routes
        // below.
        if (!UserInfo::sharedInstance().token.isEmpty())
            ZQHomeBellBusiness::receiveBellWithPushModel(message);
    } else if (type == "notice")
        openNotice(*message);
    else if (type == "pushcolumn")
        openChannelListPage(id);
    else if (type == "leafturn" || type == "firstbite")
        openColumnPage(type == "leafturn" ? TargetSource::DailyArticle : TargetSource::EarlyChapters);
    else if (type == "system_push" && !id.isEmpty())
        openWebPage({.title = message->title, .address = id});
    else if (type == "got_silver_bell")
        HomeJumpHandler::goToMySilverBell();
    else if (type == "get_big_channel")
        WebPageLinks::openVipPage();
    else if (type == "zq_mlmmsg")
        openInvitationPage();
    else if (type == "zq_readplan")
        openPlanPage(id.toLongLong());
    else if (type == "zq_readactivity")
        HomeJumpHandler::jumpToPost(*message);
    else if (type == "zq_bookshelf")
        ZQRoute::route().popToBookShelf();
    else
        HomeJumpHandler::jumpByRouteWithId(id, message->subId, pageTitle, HomeJumpHandler::moduleType(type));
}
}

void HomeJumpHandler::jumpWithSourceInfo(const QVariant& source) {
    // refIn gives null when the source holds no stored message, and then it is read as a map. A
    // source that is neither yields an empty map, hence an empty type and id, and no screen opens.
    // The page title differs too: a stored message gives its title, a pushed one its description.
    if (const auto stored = refIn<ZQHomeMsgDBModel>(source)) return jump(stored, stored->title);
    const auto pushed = messageOf(source.toMap());
    jump(pushed, pushed->descriprionContent);
}

std::optional<ContentKind> HomeJumpHandler::moduleType(const QString& type) {
    static const QMap<QString, ContentKind> kinds{{"book", ContentKind::Book},
                                                  {"bookbar", ContentKind::Bar},
                                                  {"bar_host_pass", ContentKind::Bar},
                                                  {"bar_host_refuse", ContentKind::Bar},
                                                  {"channelbook", ContentKind::BookList},
                                                  {"channel", ContentKind::Channel},
                                                  {"subject", ContentKind::WebPage},
                                                  {"leafturn", ContentKind::DiscoverArticle},
                                                  {"firstbite", ContentKind::DiscoverArticle}};
    // The test for the key keeps an unknown type apart from a real kind, since a bare lookup would
    // return a default ContentKind. So "bar_host_refuse" gives Bar, while "notice" gives nullopt,
    // which jumpByRouteWithId takes as nothing to open.
    return kinds.contains(type) ? std::optional(kinds[type]) : std::nullopt;
}

void HomeJumpHandler::jumpByRouteWithId(const QString& id, const QString& subId, const QString& pageTitle,
                                        std::optional<ContentKind> moduleType) {
    if (id.isEmpty() || !moduleType) return;
    // The one id fills six of the route's places, so the same info is built whatever the kind is;
    // moduleType alone decides which page receives it.
    const auto info = ZQRouteInfo::routeWithChannelID(id, id, {}, id, id, subId, 1, pageTitle, id, id);
    ZQRoute::route().pushToView(*moduleType, *info);
}

void HomeJumpHandler::goToMySilverBell() { MyLists::openBells(true); }

void HomeJumpHandler::jumpToPost(const ZQHomeMsgDBModel& message) {
    // toLongLong gives 0 for an id that isn't a number.
    openPostPage({.id = message.column_msgId.toLongLong()});
}

void HomeJumpHandler::jumpToArticle(const ZQHomeMsgDBModel& message, const QString& sourceKey) {
    const QVariantMap about =
        MessageFormat::objectOf(MessageFormat::objectOf(message.content).value(sourceKey));
    // Content without an object under this key says nothing of the target, so no page is opened on
    // a guess.
    if (about.isEmpty()) return;
    const QString& id = message.column_msgId;
    // An object that is there but lacks targetSource counts as a Post. The kind is used twice: as
    // a number in the route, and through contentKindOf to choose the page.
    const auto source = TargetSource::Kind(about.value("targetSource", int(TargetSource::Post)).toInt());
    const auto info = ZQRouteInfo::routeWithChannelID(id, id, int(source), id, id, id, 1,
                                                      about["dissertationTitle"].toString(),
                                                      about["dissertationHtmlPath"].toString(), {});
    ZQRoute::route().pushToView(contentKindOf(source), *info);
}
