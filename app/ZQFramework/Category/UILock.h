#pragma once

// Keeps a second tap, on whatever screen, from doing a thing twice.
namespace UILock {
bool pass(); // yes when more than a second has passed since the last yes
}
