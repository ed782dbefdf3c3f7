#pragma once

#include "platform/core/Object.h"
#include "platform/ui/UIImage.h"

// A picture that the user picked to publish.
class SaveImageModel : public Object {
    Q_OBJECT
    FIELD(QString, originUrl) // at the server, once it is uploaded; until then as localFileUrl
    Q_PROPERTY(QString localFileUrl READ localFileUrl WRITE setLocalFileUrl)
    Q_PROPERTY(UIImage thumbnail READ thumbnail WRITE setThumbnail)
    FIELD(bool, isHiddenDeleteBtn)
    FIELD(int, uploadStatus) // an UploadStatus
public:
    enum UploadStatus { NotUploaded, Uploading, Uploaded };

    QString localFileUrl() const { return file; } // below the caches folder
    void setLocalFileUrl(const QString& path);

    UIImage thumbnail(); // for a grid; none while the file can't be read
    void setThumbnail(const UIImage& image) { small = image; }

    // What is kept of it between runs.
    QVariantMap archive() const;
    static Ref<SaveImageModel> unarchive(const QVariantMap& archive);

private:
    QString file;
    UIImage small;
};
