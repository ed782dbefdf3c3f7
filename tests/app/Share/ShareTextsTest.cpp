/*
 * Checks the wording, links and picture page that a share gets for its channel and its kind of
 * content. The tests start from the sample record that the Sharer fixture makes, overwrite the
 * fields under test, and run a composing call. The text and link composers rewrite the ShareInfo
 * in place, so the fields are compared afterwards, while the long picture is returned as HTML.
 * Nothing is tapped or posted here.
 */
#include "tests/app/Share/Sharer.h"

#include "app/Shared/Sharing/Channels/LongPicture.h"
#include "app/Shared/Sharing/ShareLink.h"
#include "app/Shared/Sharing/ShareTexts.h"
#include "standin/StandIn.h"

using ShareWords = Sharer;

TEST_F(ShareWords, EachChannelWordsEachKind) {
    using namespace ShareTexts;
    // Both lengths sit exactly on a limit. A Weibo passage of 45 characters is cut to 44 and gets
    // "...", whereas 44 pass whole in the book row. The emoji row holds 43 characters and a
    // surrogate pair, 45 units in all: a cut at 44 would split the pair, so 43 remain. The 100 is
    // where a post's summary for composeHaoyouText ends without dots, while composeIMText keeps
    // all 101.
    const QString s44(44, u'字'), s100(100, u'字');
    const struct {
        void (*compose)(ShareInfo&);
        ContentKind type;
        QString title, summary, newTitle, newSummary;
    } cases[] = {
        {composeHaoyouText, ContentKind::Channel, "甲", "乙", "我发现个很赞的频道《甲》!", "乙"},
        {composeHaoyouText, ContentKind::Post, "", s100 + "多",
         "我在“诗”吧发了一篇牛逼轰轰的贴子，快来看看吧！", s100},
        {composeHaoyouText, ContentKind::TodaysRank, "甲", "乙", "今日排名第3，阅读了《书》的40%", "乙"},
        {composeWeiboText, ContentKind::Book, "%2", s44, "#好书推荐#%2：" + s44 + "@Velmora读书 ", s44},
        {composeWeiboText, ContentKind::Passage, "甲", s44 + "多", "甲", s44 + "..."},
        {composeWeiboText, ContentKind::Passage, "甲", s44.chopped(1) + "😀", "甲", s44.chopped(1) + "..."},
        {composeHaoyouText, ContentKind::Note, "甲", "乙", "甲", "读书有感：【话】【乙】"},
        {composeIMText, ContentKind::Post, "甲", s100 + "多", "甲", s100 + "多"},
        {composeIMText, ContentKind::Note, "甲", "乙", "Velmora读书笔记本", "读书有感：【话】【乙】"},
        {composeIMText, ContentKind::BookGift, "甲", "乙", "话", ""},
        {composeBookBarText, ContentKind::GuideArticle, "甲", "", "我发现个很赞的攻略：#甲#",
         "这是一个牛逼闪闪的攻略，不信来瞧。"},
        {composeBookBarText, ContentKind::Post, "", "", "", "我刚刚发布了一条美图贴子，快来看看吧!"},
        {composeBookBarText, ContentKind::Post, "", "乙", "我在《诗》发了一个牛逼哄哄的贴子", "乙"}};
    for (const auto& each : cases) {
        // The composers write into the record, so a second case on the same one would start from
        // the first one's result.
        const Ref<ShareInfo> info = record(each.type);
        info->title = each.title;
        info->summary = each.summary;
        // The same fillers go into each case, so a row can expect 话, 诗 or 《书》的40% without setting
        // them itself.
        info->shareReson = "话";
        info->barName = "诗";
        info->imageURL = "a.jpg_2.jpg?x";
        info->routeInfo->bookName = "书";
        info->routeInfo->rankIndex = 3;
        info->routeInfo->readCompleteProgress = 40;
        each.compose(*info);
        EXPECT_EQ(info->title, each.newTitle);
        EXPECT_EQ(info->summary, each.newSummary) << int(each.type);
        // composeBookBarText cuts the address after its first ".jpg", which makes "a.jpg_2.jpg?x"
        // into "a.jpg". Comparing two booleans also proves that the other composers don't do so.
        EXPECT_EQ(info->imageURL == "a.jpg", each.compose == composeBookBarText);
    }
}

TEST_F(ShareWords, LinksEscapeTheirValues) {
    const std::pair<ContentKind, QString> cases[] = {
        {ContentKind::Passage, seller.address("/share/fenxiang/product/product.html"
                                              "?id=19&mediaId=1900000001&mediaType=2&custId=&deviceType=h5")},
        {ContentKind::Post,
         seller.address("/share/fenxiang/bar/bar_posts.html?DigestId=1%262&barId=&custId=&deviceType=h5")},
        {ContentKind::Plan, seller.address("/html/media/h5/fenxiang/dushujihua/plan_detail.html"
                                           "?planId=8&pageDate=0&deviceType=h5&pubCustId=")}};
    for (const auto& [type, link] : cases) {
        const Ref<ShareInfo> info = record(type);
        // Unescaped, the & would end the DigestId parameter after the 1. It has to arrive as
        // 1%262.
        info->routeInfo->digestID = "1&2";
        info->routeInfo->planId = "8";
        ShareLink::composeURL(*info);
        EXPECT_EQ(info->urlResource, link);
    }
}

TEST_F(ShareWords, WhatIsFromABookThatTheStoreHasNotGotLinksToTheApplication) {
    for (const ContentKind type : {ContentKind::Book, ContentKind::Passage, ContentKind::Note}) {
        const Ref<ShareInfo> info = record(type);
        // Without a product id there is no page to link to, so the three kinds share one fallback
        // address.
        info->routeInfo->saleOrProductID = "";
        ShareLink::composeURL(*info);
        EXPECT_EQ(info->urlResource, seller.address("/share/zqreader50/load.html"));
    }
}

TEST_F(ShareWords, TheLongPictureTakesTextsAsTexts) {
    const Ref<ShareInfo> info = record(ContentKind::Note);
    // Three traps in one text: 𠮷 takes two UTF-16 units, yet must land whole in the span around
    // the first character. The tag must come out escaped, and {noteHtml} must stay as typed
    // instead of being filled in like a placeholder of the template.
    info->routeInfo->summary = "𠮷<b>{noteHtml}";
    EXPECT_FALSE(LongPicture::formatLongWeiboHTML(*info, {}, {}).contains("Velmora书友"));
    info->routeInfo->noteRealize = "<img src='/a'/>";
    const QString html = LongPicture::formatLongWeiboHTML(*info, {}, {});
    EXPECT_TRUE(html.contains(">𠮷</span>&lt;b&gt;{noteHtml}"));
    // A count of two would mean that the {noteHtml} inside the summary had been replaced by the
    // note as well.
    EXPECT_EQ(html.count("&lt;img src="), 1);
    EXPECT_TRUE(html.contains("Velmora书友"));
    // The year is spelled digit by digit, but month and day as numbers: 10 is 十, 20 is 二十 and 12
    // is 十二.
    EXPECT_EQ(LongPicture::dateToChinese({2016, 10, 20}), "二零一六年十月二十日");
    EXPECT_EQ(LongPicture::dateToChinese({2016, 12, 9}), "二零一六年十二月九日");
}
