#pragma once

class UIViewController;

// The topmost page, and among the tabs the chosen one. Null before there is any.
UIViewController* currentPage();
