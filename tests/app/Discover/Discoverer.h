/*
 * Shared ground for the Discover tests: constants for known articles and helpers that walk from
 * the Discover tab to an article, type into it and look up what was sent. article() and header()
 * need the article page on top.
 */
#pragma once

#include "app/Discover/Article/DiscoverDetailViewController.h"
#include "app/Links/ChannelPages.h"
#include "platform/core/Properties.h"
#include "platform/ui/UIApplication.h"
#include "standin/StandIn.h"
#include "standin/core/Row.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

struct Discoverer : AppTest {
    static constexpr qint64 longArticle = 880101;    // the newest of the daily column; ye's
    static constexpr qint64 channelArticle = 880305; // a guide in gu's channel 604, without comments
    static constexpr qint64 snow = 880001;           // in shen's channel 601, on 红楼梦, without comments

    void enter(const QString& entry) {
        open("sb://Discover");
        tap(entry);
    }
    static DiscoverDetailViewController& article() { return top<DiscoverDetailViewController>(); }
    static ArticleHeaderView& header() { return *article().header; }
    // The web view stays at a height of 1 or less until its content is laid out. The extra 0.6
    // seconds let the page come to rest before a test measures or taps.
    static void awaitBody() {
        const Ref<UIWebView> body = header().detailView;
        if (!waitUntil([&] { return body->height() > 1; })) giveUp("No body");
        pass(0.6);
    }
    // An article of a channel, or of the daily column.
    void read(qint64 id) {
        // Title and channel are looked up on the server, so the article must still exist there.
        const standin::Row article = seller.world().get("articles", id);
        const standin::Row channel = seller.world().find("channels", article.number("channelId"));
        enter(channel ? "频道" : "每日一文");
        if (channel) tap(channel.text("title"));
        tap(article.text("title"));
        awaitBody();
    }
    // Types into whatever has the focus, so the field must be tapped first.
    static void send(const QString& text) {
        type(text);
        press(Qt::Key_Return);
    }
    static void shake() {
        UIApplication::sharedApplication().shake();
        pass(1.6);
    }
    QString lastSent(const QString& action, const QString& name) {
        // value() yields a default request instead of failing if none was sent.
        return seller.requests(action).value(seller.requests(action).size() - 1).parameter(name);
    }
};
