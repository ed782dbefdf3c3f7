/*
 * Turns an image into an address on the server: encodes it in the background, then sends it from
 * the main thread and checks the answer.
 */
#include "app/Shared/Pictures/ImagePicker/ImagePickerBusiness.h"

#include "app/ZQ50API/Post/ImageUpload.h"
#include "platform/core/network/ImageCache.h"

AsyncTask<QString> ImagePickerBusiness::uploadImage(const UIImage& image, const QString& module) {
    // Copies the image and uses no member, as it runs off the main thread.
    return AsyncTask<QByteArray>::on(Queue::background(), [image] { return image.jpegData(0.9); })
        .onMainThread()
        .then(this, [this, module](const QByteArray& jpeg) { return send(jpeg, module); });
}

AsyncTask<QString> ImagePickerBusiness::send(const QByteArray& jpeg, const QString& module) {
    return ask(ZQ50API::uploadImage({{module + ".jpg", jpeg}}, module))
        .then(this, [jpeg](const Ref<BarUpLoadImageModelWrap>& answer) {
            // For an empty list value(0) gives a null Ref, so a missing entry and an empty path
            // end in the same error.
            const Ref<BarUpLoadImageModel> uploaded = answer->upLoadImageModels.value(0);
            if (!uploaded || uploaded->path.isEmpty())
                return AsyncTask<QString>::withError({ZQAPI::domain, emptyResult, "图片上传失败，请重试"});
            // Spares a download when the new cover is shown.
            ImageCache::shared().store(jpeg, uploaded->path);
            return AsyncTask<QString>::withValue(uploaded->path);
        });
}

#include "moc_ImagePickerBusiness.cpp"
