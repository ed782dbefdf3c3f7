#pragma once

#include "app/Reader/Shell/ZQComingReaderViewController.h"

// The reader of comics comes later.
class ZQCartoonViewController : public ZQComingReaderViewController {
public:
    ZQCartoonViewController() : ZQComingReaderViewController("漫画") {}
};
