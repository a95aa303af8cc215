// Shows the page in the reader's language and lets them choose another. Without scripts all languages stand below one another.
const articles = [...document.querySelectorAll('article')];
const nav = document.body.insertBefore(document.createElement('nav'), articles[0]);
const buttons = articles.map(article => {
  const button = nav.appendChild(document.createElement('button'));
  button.lang = article.lang;
  button.textContent = new Intl.DisplayNames(article.lang, { type: 'language' }).of(article.lang);
  button.onclick = () => show(article);
  return button;
});
function show(chosen) {
  document.documentElement.lang = chosen.lang;
  document.title = chosen.querySelector('h1').textContent;
  articles.forEach((article, i) => {
    article.hidden = article !== chosen;
    buttons[i].setAttribute('aria-pressed', article === chosen);
  });
}
nav.hidden = articles.length === 1;
show(articles.find(article => navigator.language.startsWith(article.lang)) ?? articles[0]);
