// Outside the application there is no bridge, and the pages are only to look at.
const call = (name, data) => window.JavaScriptBridge?.callHandler(name, data);
const callFor = element => call(element.dataset.call, JSON.parse(element.dataset.with));

document.addEventListener('click', event => {
    const element = event.target.closest('[data-call]');
    if (element) callFor(element);
});
document.querySelectorAll('.at-once').forEach(callFor);

// While a finger is on the banners, sideways swipes are theirs and not the pager's.
const pagerStays = 3, pagerTurns = 4;
for (const row of document.querySelectorAll('.banners')) {
    row.addEventListener('touchstart', () => call('getNativeScrollState', {type: pagerStays}));
    for (const end of ['touchend', 'touchcancel'])
        row.addEventListener(end, () => call('getNativeScrollState', {type: pagerTurns}));
}
