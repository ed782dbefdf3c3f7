// Names come from files: they only ever become text.
const byId = id => document.getElementById(id);
const headers = {'X-Requested-With': 'import.js'}; // the phone knows us by it: no other page can send it
const unreachable = '连接不上手机，请确认手机停留在传书页面';

function element(tag, content, properties = {}) {
    const made = Object.assign(document.createElement(tag), properties);
    made.append(...[content].flat());
    return made;
}

const say = text => byId('messages').append(element('li', text));

async function ask(action, parameters = {}) {
    return (await fetch('/?' + new URLSearchParams({action, ...parameters}), {headers})).json();
}

function sizeText(bytes) {
    if (bytes === undefined) return '';
    return bytes < 1 << 20 ? Math.ceil(bytes / 1024) + 'KB' : (bytes / (1 << 20)).toFixed(1) + 'MB';
}

async function remove(name) {
    if (!confirm(`从手机上删除《${name}》？书签和笔记将一并删除。`)) return;
    await ask('deletebook', {bookname: name}).catch(() => say(unreachable));
    showBooks();
}

function rowOf(book) {
    const actions = [element('a', '下载', {href: '/download/' + encodeURIComponent(book.name), download: book.name}),
                     element('button', '删除', {onclick: () => remove(book.name)})];
    return element('tr', [book.name, sizeText(book.size), book.time, actions].map(part => element('td', part)));
}

function showBooks() {
    return ask('getbooklist').then(list => {
        byId('count').textContent = list.filenum ? `手机上已有${list.filenum}本` : '还没有传送过图书';
        byId('books').replaceChildren(...list.filelist.map(rowOf));
    }, () => say(unreachable));
}

async function showProgress() {
    const upload = await ask('getProgress');
    if (upload.booksize) byId('progress').value = upload.progress / upload.booksize;
}

// Answers what became of the file.
async function send(file) {
    if (!/\.(epub|pdf|txt)$/i.test(file.name)) return '只能传送 EPUB、PDF 和 TXT 格式的图书';
    const {status} = await ask('beforeupload', {bookname: file.name, size: file.size});
    if (status === 3) return '手机的空间不够';
    if (status === 1 && !confirm(`手机上已有《${file.name}》，仍要传送吗？`)) return '已跳过';
    const body = new FormData();
    body.append('file', file);
    const answer = await fetch('/', {method: 'POST', headers, body});
    return answer.ok ? '传送成功' : answer.text();
}

async function sendAll(files) {
    Object.assign(byId('progress'), {hidden: false, value: 0});
    const watch = setInterval(() => showProgress().catch(() => {}), 500);
    let lastShown = Date.now();
    for (const file of files) {
        say(`${file.name}：${await send(file).catch(() => unreachable)}`);
        if (file !== files.at(-1) && Date.now() - lastShown < 3000) continue; // the list may be long
        await showBooks();
        lastShown = Date.now();
    }
    clearInterval(watch);
    byId('progress').hidden = true;
}

byId('chooser').onchange = event => {
    sendAll([...event.target.files]);
    event.target.value = '';
};
document.ondragover = event => event.preventDefault();
document.ondrop = event => {
    event.preventDefault();
    sendAll([...event.dataTransfer.files]);
};
showBooks();
