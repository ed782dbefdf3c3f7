/*
 * Rewrites the title, summary and picture of a share into the form its channel needs. Messages to
 * a person begin with composeMessage and then add what differs; Weibo folds everything into the
 * title; the book bar has forms of its own. The info is changed in place and new titles are built
 * around the old one, so each composing function expects title and summary as the screen filled
 * them.
 */
#include "app/Shared/Sharing/ShareTexts.h"

#include "app/Services/WebPages/WebAddress.h"
#include "app/Shared/Sharing/Channels/SharePicture.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"

namespace {
constexpr int longestPostSummary = 100;
constexpr int longestWeiboSummary = 44;
const QString shakeInvitation = "精美电子书、丰富铃铛、更多礼品快到碗里来，主人们快来试试手气，把我领回去！";
const QString planInvitation = "快来和我一起加入读书计划吧，将阅读坚持到底，不再为懒惰找借口！";
const QString giftTitle = "Velmora读书-小伙伴赠书啦";

QString barInvitation(const QString& name) { return "这里太好玩了，快来加入《" + name + "》吧"; }
QString longBarInvitation(const QString& name) { return barInvitation(name) + "，好多新鲜的东东！"; }

QString progressText(const QString& book, const ZQRouteInfo& route) {
    return "阅读了《" + book + "》的" + QString::number(route.readCompleteProgress) + '%';
}

QString rankText(const ZQRouteInfo& route) {
    return "今日排名第" + QString::number(route.rankIndex) + "，" + progressText(route.bookName, route);
}

// A recommendation of the application is asked for first and gets the icon; any other Application
// share, the shake invitation, gets a picture by its address instead.
void fitPictures(ShareInfo& info) {
    if (info.moduleType == ContentKind::Bar) info.image = SharePicture::fitted(info.image);
    if (info.recommendsApplication())
        info.image = UIImage::imageNamed("AppIcon60x60");
    else if (info.moduleType == ContentKind::Application)
        info.imageURL = WebAddress::joined(ZQNetworkConfigure::sharedConfigure().baseHost(),
                                           "zqreader/yaoyiyao/find_shake_share_iv.png");
}

// The reader gives the note only with the route.
QString noteIn(const ShareInfo& info) {
    return info.shareReson.isEmpty() ? info.routeInfo->noteRealize : info.shareReson;
}

// Note "好" and passage "文" give "读书有感：【好】【文】"; an empty note drops its brackets and leaves
// "读书有感：【文】".
QString withNote(const QString& note, const QString& passage) {
    return "读书有感：" + (note.isEmpty() ? "" : "【" + note + "】") + "【" + passage + "】";
}

// A text of 44 stays whole; one of 45 is cut to at most 44 and gets three dots on top. Lengths are
// in UTF-16 units, and the cut keeps characters whole.
QString shortForWeibo(const QString& text) {
    if (text.size() <= longestWeiboSummary) return text;
    return cutToWholeCharacters(text, longestWeiboSummary) + "...";
}

// What all messages to a person say alike.
void composeMessage(ShareInfo& info) {
    fitPictures(info);
    switch (info.moduleType) {
    case ContentKind::Channel:
        info.title = "我发现个很赞的频道《" + info.title + "》!";
        break;
    case ContentKind::BookList:
        info.title = "我发现个很赞的书单《" + info.title + "》!";
        break;
    case ContentKind::Application:
        // A recommendation keeps the title and summary it came with.
        if (info.recommendsApplication()) break;
        info.title = "摇一摇，越摇越给力！";
        // Built from the title set just above, so the two lines cannot change places.
        info.summary = info.title + shakeInvitation;
        break;
    case ContentKind::ReadingData:
        info.title = "我的Velmora读书大数据";
        break;
    case ContentKind::Bar:
        info.title = longBarInvitation(info.title);
        break;
    case ContentKind::Post:
        // A post with a title keeps it; without a bar name there is nothing to build one from.
        if (info.title.isEmpty() && !info.barName.isEmpty())
            info.title = "我在“" + info.barName + "”吧发了一篇牛逼轰轰的贴子，快来看看吧！";
        break;
    default:
        break;
    }
}

QString weiboText(const ShareInfo& info) {
    const ZQRouteInfo& route = *info.routeInfo;
    // Both values are filled in one pass, so a "%2" that happens to stand in a title is not taken
    // for the summary's place.
    const auto filled = [&](const QString& form) { return form.arg(info.title, info.summary); };
    const QString joinPlan = "，快来和我一起加入Velmora读书计划吧！@Velmora读书馆";
    switch (info.moduleType) {
    case ContentKind::Book:
        return filled("#好书推荐#%1：%2@Velmora读书 ");
    case ContentKind::Channel:
        return filled("#频道推荐#我发现个很赞的频道：%1！%2@Velmora读书 ");
    case ContentKind::BookList:
        return filled("#书单推荐#我发现个很赞的书单：%1！%2@Velmora读书 ");
    case ContentKind::ChannelArticle:
    case ContentKind::GuideArticle:
        return filled("#好文推荐#%1！%2@Velmora读书 ");
    case ContentKind::DiscoverArticle:
        return filled("#好文推荐#%1：%2@Velmora读书 ");
    case ContentKind::Application:
        return "#Velmora读书#" + (info.recommendsApplication() ? info.summary : shakeInvitation) +
               "@Velmora读书 ";
    case ContentKind::ReadingData:
        return "#我的Velmora读书大数据#我已经阅读完成X本书，总时长X时X分，快来和我比比呀！@Velmora读书汇";
    case ContentKind::WebPage:
        return filled("#读书专题推荐#%1：%2@Velmora读书 ");
    case ContentKind::Bar:
        // The invitation is joined on outside the form, so signs such as "%1" in the bar's name
        // stay as they are.
        return "#好吧推荐#" + longBarInvitation(info.title) + filled("%1：%2");
    case ContentKind::Post:
        return filled("#好文推荐#%1：%2@Velmora读书汇 ");
    case ContentKind::BookGift:
        return giftTitle;
    case ContentKind::Plan:
        return "#读书计划#" + info.title +
               "，不再为懒惰找借口，让阅读成为生活中必不可少的营养品 @Velmora读书馆 ";
    case ContentKind::TodaysReading:
        // Without progress there is nothing to tell, so the invitation stands alone. With title
        // "A" and progress 35 the text begins "#读书计划#今日阅读了《A》的35%".
        if (route.readCompleteProgress <= 0) return planInvitation;
        return "#读书计划#今日" + progressText(info.title, route) + joinPlan;
    case ContentKind::TodaysRank:
        return "#读书计划#" + rankText(route) + joinPlan;
    case ContentKind::DayCelebration:
    case ContentKind::FinishedTraining:
    case ContentKind::FinishedPlan:
    case ContentKind::ReadingActivity:
    case ContentKind::FinishedActivity:
        return route.pageTitle;
    default:
        // Passages and notes end here with their bare title, which weiboTextOfPassage later puts
        // in its book brackets.
        return info.title;
    }
}

// A titled post is left alone. With neither title nor summary only the summary is filled; with
// just a summary a title is made, unless the route is marked isCreatByShare, when it stays empty.
void composePostForBar(ShareInfo& info) {
    if (!info.title.isEmpty()) return;
    if (info.summary.isEmpty())
        info.summary = "我刚刚发布了一条美图贴子，快来看看吧!";
    else if (!info.routeInfo->isCreatByShare)
        info.title = "我在《" + info.barName + "》发了一个牛逼哄哄的贴子";
}
}

void ShareTexts::composeHaoyouText(ShareInfo& info) {
    // The common wording comes first, so the cases below can replace what it set.
    composeMessage(info);
    const ZQRouteInfo& route = *info.routeInfo;
    switch (info.moduleType) {
    case ContentKind::Note:
        // Without a note the passage stays bare here, whereas composeIMText puts the prefix on it
        // even then.
        if (!noteIn(info).isEmpty()) info.summary = withNote(noteIn(info), info.summary);
        break;
    case ContentKind::Post:
        // Cut without dots, unlike the Weibo summary.
        info.summary = cutToWholeCharacters(info.summary, longestPostSummary);
        break;
    case ContentKind::BookGift:
        info.title = giftTitle;
        break;
    case ContentKind::TodaysReading:
        // The book's name comes from the route here, while weiboText takes it from the title.
        info.title =
            route.readCompleteProgress > 0 ? "今日" + progressText(route.bookName, route) : planInvitation;
        break;
    case ContentKind::TodaysRank:
        info.title = rankText(route);
        break;
    default:
        break;
    }
}

void ShareTexts::composeWeiboText(ShareInfo& info) {
    fitPictures(info);
    // Shortened before weiboText runs, as that puts the summary into the title.
    info.summary = shortForWeibo(info.summary);
    info.title = weiboText(info);
}

QString ShareTexts::weiboTextOfPassage(const ShareInfo& info) {
    // The summary was already shortened by composeWeiboText; only the note still needs it.
    return "《" + info.title + "》读书笔记：" + shortForWeibo(noteIn(info)) + "【" + info.summary + "】";
}

void ShareTexts::composeIMText(ShareInfo& info) {
    composeMessage(info);
    if (info.moduleType == ContentKind::Note) {
        info.title = "Velmora读书笔记本";
        info.summary = withNote(noteIn(info), info.summary);
    } else if (info.moduleType == ContentKind::BookGift) {
        // The giver's words become the title, and the summary is emptied so that no other text
        // goes along.
        info.title = info.shareReson;
        info.summary = "";
    }
}

void ShareTexts::composeBookBarText(ShareInfo& info) {
    const QString ending = ".jpg";
    // Drops whatever follows the first ".jpg": "a.jpg!small" is found at 1 and cut to 1 + 4 = 5
    // characters, "a.jpg". An address without it stays whole.
    if (const qsizetype at = info.imageURL.indexOf(ending); at >= 0)
        info.imageURL.truncate(at + ending.size());
    // The old title goes into the form, while a summary is only supplied where there is none.
    const auto word = [&](const QString& titleForm, const QString& summaryIfNone = {}) {
        info.title = titleForm.arg(info.title);
        if (info.summary.isEmpty()) info.summary = summaryIfNone;
    };
    switch (info.moduleType) {
    case ContentKind::Book:
        return word("大家看下《%1》这本书真心不错，分享给大家！", "我很喜欢这本书，希望分享给大家！");
    case ContentKind::Passage:
    case ContentKind::Note:
        return word("《%1》的笔记");
    case ContentKind::Channel:
        return word("我发现个很赞的频道：《%1》");
    case ContentKind::BookList:
        return word("我发现了个很赞的书单：#%1#");
    case ContentKind::WebPage:
        // This form leaves the title unchanged; only an empty summary is filled.
        return word("%1", "这里有很多优惠，不信你来看看！");
    case ContentKind::Bar:
        fitPictures(info);
        // Passing "%1" as the name makes the invitation itself a form, which word then fills with
        // the title.
        return word(barInvitation("%1"));
    case ContentKind::Post:
        return composePostForBar(info);
    case ContentKind::PictureInBook:
        return word("大家看下《%1》这本书真心不错，还有好多美图！", "我很喜欢这本书，希望分享给大家");
    case ContentKind::GuideArticle:
        return word("我发现个很赞的攻略：#%1#", "这是一个牛逼闪闪的攻略，不信来瞧。");
    default:
        // Channel and discover articles, which the book bar accepts, keep their own title and
        // summary.
        return;
    }
}
