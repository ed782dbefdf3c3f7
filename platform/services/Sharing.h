#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/services/LocationManager.h"

#include <QImage>
#include <QUrl>

// The service through which items are shared on other platforms. There are none on this machine: a login
// needs no account, and a post is written into a folder. Main thread only.
namespace Sharing {
void start(const QString& appKey);
// The platforms' own applications come back with a link.
void registerPlatform(const QString& name, const QString& appID, const QString& secret,
                      const QString& returnAddress);
bool handleOpenURL(const QUrl& link);

inline const QString weChat = "wxsession", moments = "wxtimeline", weibo = "sina", qq = "qq", qzone = "qzone";

struct Post {
    enum Kind { Link, Picture };
    struct Resource { // what the service fetches itself
        QString url;
        bool isImage = false;
    };

    QString platform;
    Kind kind = Link;
    QString url;
    QString title;
    QString content;
    QImage image;
    Resource resource;
    std::optional<Location> location;
};

// Both answer a response code.
inline constexpr int success = 200, failed = 500, cancelled = 5052;
AsyncTask<int> authorize(const QString& platform); // at once while an earlier login holds
AsyncTask<int> post(const Post& post);

// "Shared" in the phone's home: 001.json, with a picture also 001.png, and so on.
QString folder();
void setResponseCodes(int ofPosts, int ofLogins = success); // for tests
}
