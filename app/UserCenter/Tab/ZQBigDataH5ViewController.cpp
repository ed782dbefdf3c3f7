/*
 * Gives the web page about the user's reading the layout of the interactive web pages, and names
 * the two share channels that it keeps closed.
 */
#include "app/UserCenter/Tab/ZQBigDataH5ViewController.h"

#include "app/Shared/Sharing/ShareChannel.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBigDataH5ViewController)

ZQBigDataH5ViewController::ZQBigDataH5ViewController() { setNibName("ZQ50InteractiveWebViewController"); }

// Friends meet these figures on the user's page.
QList<ShareChannel> ZQBigDataH5ViewController::closedShareChannels() const {
    return {ShareChannel::BookFriend, ShareChannel::BookBar};
}

#include "moc_ZQBigDataH5ViewController.cpp"
