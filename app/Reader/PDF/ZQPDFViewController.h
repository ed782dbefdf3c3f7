#pragma once

#include "app/Reader/Shell/ZQComingReaderViewController.h"

// The reader of PDF documents comes later.
class ZQPDFViewController : public ZQComingReaderViewController {
public:
    ZQPDFViewController() : ZQComingReaderViewController("PDF文档") {}
};
