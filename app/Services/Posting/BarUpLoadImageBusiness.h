#pragma once

#include "app/ZQ50API/Post/ImageUpload.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Brings pictures to the seller's store in one request, all or none. It tells the user of a failure itself.
class BarUpLoadImageBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QList<Ref<BarUpLoadImageModel>>, imageURLModels, setImageURLModels)
    OBSERVED(Error, uploadError, setUploadError)
public:
    using Records = QList<Ref<BarUpLoadImageModel>>;

    // By file name: a file's QUrl, or a QByteArray. An answer without one of them is a failure. The upload
    // goes on when the business has gone.
    AsyncTask<Records> upLoadMutableImageData(const QVariantMap& pictures, const QString& module = "bar");
    // For a post or a comment: the addresses, in the order of the names. No pictures need no request, nor do
    // those that were brought there within the last hour: what is sent again is the same, also when its page
    // was closed. Cancelled when another has signed in meanwhile, who must not send them.
    AsyncTask<QStringList> addressesOf(const QVariantMap& pictures);

    static Error failure() { return {ZQAPI::domain, -1, "图片上传失败，请重试"}; }
};
