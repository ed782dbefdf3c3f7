#pragma once

#include "platform/ui/photos/MultiplePhotoPicker.h"
#include "tests/app/support/AppTest.h"

// The first ones of the album, for the input bar.
inline void pickPhotos(int count) {
    AppTest::tap("添加图片");
    for (int index = 0; index < count; index++)
        AppTest::tap(AppTest::top<MultiplePhotoPicker>().collectionView()->cellForItem({0, index}));
    AppTest::tap("完成");
}
