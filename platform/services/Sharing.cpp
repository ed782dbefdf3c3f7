/*
 * Answers logins and posts with response codes that can be set beforehand, and writes a post to
 * disk when its code is success. Logins are remembered for the run, while posts are written on a
 * queue of their own and answered on the main thread.
 */
#include "platform/services/Sharing.h"

#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"

#include <QDir>
#include <QJsonDocument>
#include <QJsonObject>

namespace Sharing {
namespace {
int postsCode = success;
int loginsCode = success;
QSet<QString> authorizedPlatforms;

bool writePost(const Post& post) {
    QJsonObject fields{{"platform", post.platform},
                       {"kind", post.kind == Post::Link ? "link" : "picture"},
                       {"url", post.url},
                       {"title", post.title},
                       {"content", post.content},
                       {"resource", post.resource.url},
                       {"resourceIsImage", post.resource.isImage}};
    if (const auto& place = post.location)
        fields["location"] = QString("%1,%2").arg(place->latitude).arg(place->longitude);
    // Two JSON files give the next post the number 003; pictures don't count. One post must be
    // written before the next is counted, or both would take the same number.
    const int last = QDir(folder()).entryList({"*.json"}).size();
    const QString stem = folder() + QString("/%1").arg(last + 1, 3, 10, QChar('0'));
    if (!Files::writeAtomically(stem + ".json", QJsonDocument(fields).toJson())) return false;
    LogInfo("The post to %1 lies in %2.json", post.platform, stem);
    // A post without a picture is done here. If saving the picture fails the post counts as
    // failed, though its JSON file stays.
    return post.image.isNull() || post.image.save(stem + ".png");
}
}

void start(const QString& /*appKey*/) {}

void registerPlatform(const QString& name, const QString& /*appID*/, const QString& /*secret*/,
                      const QString& /*returnAddress*/) {
    LogDebug("%1 isn't on this machine", name);
}

bool handleOpenURL(const QUrl& /*link*/) { return false; }

AsyncTask<int> authorize(const QString& platform) {
    if (authorizedPlatforms.contains(platform)) return AsyncTask<int>::withValue(success);
    // Remembered before the answer arrives. Once in, a platform stays authorized even if the code
    // for logins is changed to a failure.
    if (loginsCode == success) authorizedPlatforms << platform;
    return AsyncTask<int>::delay(0, loginsCode);
}

AsyncTask<int> post(const Post& post) {
    static auto* writer = new Queue("sharing");
    if (postsCode != success) return AsyncTask<int>::delay(0, postsCode);
    // The lambda holds a copy of the post, as it runs after this call has returned.
    return AsyncTask<int>::on(*writer, [post] { return writePost(post) ? success : failed; }).onMainThread();
}

QString folder() { return Sandbox::home() + "/Shared"; }

void setResponseCodes(int ofPosts, int ofLogins) {
    postsCode = ofPosts;
    loginsCode = ofLogins;
}
}
