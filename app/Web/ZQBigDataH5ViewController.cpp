/*
 * Registers the class and gives its pages the nib named ZQ50InteractiveWebViewController.
 */
#include "app/Web/ZQBigDataH5ViewController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBigDataH5ViewController)

ZQBigDataH5ViewController::ZQBigDataH5ViewController() { setNibName("ZQ50InteractiveWebViewController"); }

#include "moc_ZQBigDataH5ViewController.cpp"
