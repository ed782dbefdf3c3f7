/*
 * Tests how a cover is chosen, from the phone's photos with a crop and an upload, or from the
 * default images. The fixture signs in and opens the example page, each test starts at 更换封面, and
 * the result is read from the page's coverURL.
 */
#include "tests/app/support/AppTest.h"

#include "app/Examples/ExampleCoverController.h"
#include "app/Shared/Pictures/ImagePicker/DefaultImagePickerController.h"
#include "platform/core/network/HTTPTransfer.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"

namespace {
class Cover : public AppTest {
protected:
    Cover() {
        signInAs(standin::People::lin);
        open("sb://Examples/ExampleCoverController");
    }
    // Needs the photo grid on the screen, because it taps a point in it and not a text. 裁剪 must
    // show before 完成 is tapped.
    void cropFirstPhoto() {
        tap({62, 128});
        see("裁剪");
        tap("完成");
    }
    static QString address() { return top<ExampleCoverController>().coverURL; }
};
}

TEST_F(Cover, APhotoIsCroppedUploadedAndLoadedFromItsAddress) {
    tap("更换封面");
    tap("从手机相册选择");
    cropFirstPhoto();
    EXPECT_TRUE(top<ExampleCoverController>().cover->image());
    // Fetching the address proves that the cropped picture reached the server; the image on the
    // page could have come from memory.
    const HTTPResponse served = ended(HTTPTransfer::start(HTTPRequest::get(address()))->task()).result();
    EXPECT_EQ(QImage::fromData(served.body).size(), QSize(360, 360));
}

TEST_F(Cover, AFailedUploadSaysSoAndChangesNothing) {
    // The first reply brings its own message, which is shown unchanged. The second is empty, so
    // the page falls back on its general text.
    const std::pair<StandIn::Reply, QString> answers[] = {{{{}, 500, "图片太大了"}, "图片太大了"},
                                                          {{}, "图片上传失败，请重试"}};
    for (const auto& [reply, message] : answers) {
        seller.setReply("uploadImageToCdn", reply);
        tap("更换封面");
        tap("拍一张");
        // Without a camera 拍一张 says so and goes on to the photos, which is why the crop can follow
        // with no other tap.
        EXPECT_EQ(hud(), "您的设备不支持拍照");
        cropFirstPhoto();
        EXPECT_EQ(hud(), message);
        EXPECT_EQ(address(), "");
    }
}

TEST_F(Cover, ADefaultImageIsTakenOnceItIsChosen) {
    tap("更换封面");
    tap("从默认图片中选择");
    // With nothing chosen 完成 leaves the picker open, so a cell can still be tapped in it.
    tap("完成");
    EXPECT_EQ(hud(), "你没有选择任何图片");
    tap(all<DefaultImageCell>().value(1));
    // Read before 完成, while the picker is still the top page.
    const QString chosen = top<DefaultImagePickerController>().imageURL;
    tap("完成");
    EXPECT_TRUE(chosen.startsWith("http"));
    EXPECT_EQ(address(), chosen);
}
