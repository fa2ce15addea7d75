/*
 * Supplies the ready-made chat lines and mottos in four languages and turns stored ones into the
 * reader's language. Line packs a topic and a place in its list into one number, and Entry stores
 * that number between the speaker and the person spoken to. InLanguage takes such an entry apart,
 * finds the saying again and fills in the name; entries of another form come back as they are.
 * Mottos have no number: their English text is what they are recognized by. So the order of the
 * sayings and the English words of the mottos must stay as they are for what is already stored.
 */
#include "server/clubs/ClubTalk.h"

#include "engine/data/Json.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <span>

namespace {

// One text in all its languages. Where a text has "{}", the name of the person spoken to is put
// there, so a translation has to carry the mark wherever the English one does, or the name is lost
// in that language.
struct Saying {
  // The tables below fill these by position, so the order must not change. An entry with only
  // three texts would still compile and show nothing in German.
  std::string_view english, spanish, french, german;

  // The code has to match exactly: "es" gives Spanish, while "es-MX", "pt" or an empty one gives
  // English. A further language needs a field here, a case below and a text in each entry of the
  // tables, the mottos included.
  std::string_view In(std::string_view language) const {
    return language == "es"   ? spanish
           : language == "fr" ? french
           : language == "de" ? german
                              : english;
  }
};

// New ones go to the end of their list: a wall knows them by their places.
constexpr Saying kEveryDaySayings[] = {
    {"Hello everyone!", "¡Hola a todos!", "Salut tout le monde !", "Hallo zusammen!"},
    {"Just a quick round before the bus comes.", "Una partidita rápida antes de que pase el bus.",
     "Juste une petite partie avant le bus.", "Nur schnell eine Runde, bevor der Bus kommt."},
    {"That last level took me ages.", "El último nivel me costó una eternidad.",
     "Ce dernier niveau m’a pris une éternité.", "Für das letzte Level hab ich ewig gebraucht."},
    {"Finally! I was stuck on that one since yesterday.", "¡Por fin! Desde ayer no me salía ese.",
     "Enfin ! Je bloquais dessus depuis hier.", "Endlich! Daran saß ich seit gestern."},
    {"Tea is made, feet are up, here we go.", "Té listo, pies en alto... ¡allá vamos!",
     "Le thé est prêt, les pieds sur le pouf, c’est parti.",
     "Tee ist fertig, Füße hoch, los geht's."},
    {"Nice work this week, all of you.", "Buen trabajo esta semana, equipo.",
     "Beau travail cette semaine, bravo à tous.", "Starke Woche von euch allen."},
    {"Who else said 'one more' an hour ago?", "¿Quién más dijo “solo una más” hace una hora?",
     "Qui d’autre a dit « encore une » il y a une heure ?",
     "Wer hat auch vor einer Stunde „nur noch eins“ gesagt?"},
    {"I'll add some points after dinner.", "Después de cenar sumo unos puntos.",
     "J’ajoute quelques points après le dîner.", "Nach dem Abendessen hole ich noch Punkte."},
    {"Busy day here, but I got a few levels in.", "Día de locos, pero pasé unos niveles.",
     "Grosse journée, mais j’ai casé quelques niveaux.",
     "Viel los heute, aber ein paar Level gingen trotzdem."},
    {"The answer was right in front of me the whole time.",
     "Tenía la respuesta enfrente todo el tiempo.",
     "J’avais la réponse sous les yeux depuis le début.",
     "Die Lösung stand die ganze Zeit direkt vor mir."},
    {"No hints today. Very proud of myself.", "Hoy, ni una pista. ¡Qué orgullo!",
     "Zéro indice aujourd’hui. Je m’applaudis.", "Heute ganz ohne Tipps. Applaus für mich."},
    {"Used three hints on one level. Don't tell anyone.",
     "Tres pistas en un solo nivel. Que quede entre nosotros.",
     "Trois indices pour un seul niveau. Ça reste entre nous.",
     "Drei Tipps für ein einziges Level. Bleibt unter uns."},
    {"My cat walked over the screen and got one right.",
     "Mi gato caminó por la pantalla y acertó una.",
     "Mon chat a marché sur l’écran et il en a trouvé un.",
     "Meine Katze lief übers Handy und hat eins gelöst."},
    {"Rain all day. Perfect weather for this.", "Todo el día lloviendo. Ideal para jugar.",
     "De la pluie toute la journée. Parfait pour jouer.",
     "Regen den ganzen Tag. Bestes Wetter zum Spielen."},
    {"Has everybody picked up their daily reward?", "¿Ya recogieron todos su premio de hoy?",
     "Tout le monde a pris sa récompense du jour ?",
     "Haben alle ihre Belohnung von heute abgeholt?"},
    {"A few more contributions and we get more seats.", "Unos aportes más y habrá más lugares.",
     "Encore quelques contributions et on aura plus de places.",
     "Noch ein paar Spenden, dann gibt es mehr Plätze."},
    {"Playing with my granddaughter today. She's faster than me.",
     "Hoy juego con mi nieta. Es más rápida que yo.",
     "Je joue avec ma petite-fille. Elle va plus vite que moi.",
     "Heute spielt meine Enkelin mit. Sie ist schneller als ich."},
    {"Sleeping on it really works.", "Consultarlo con la almohada funciona de verdad.",
     "La nuit porte vraiment conseil.", "Eine Nacht darüber schlafen hilft wirklich."},
    {"Good luck today, team!", "¡Suerte hoy, equipo!", "Bonne chance aujourd’hui, l’équipe !",
     "Viel Glück heute, Team!"},
    {"On the train, so I may vanish in a tunnel.", "Voy en tren, quizá desaparezca en algún túnel.",
     "Je suis dans le train, je risque de disparaître dans un tunnel.",
     "Sitze im Zug. Im Tunnel bin ich kurz weg."},
    {"This is my favorite quarter of an hour of the day.",
     "Este es mi cuarto de hora favorito del día.", "C’est mon quart d’heure préféré.",
     "Das ist meine liebste Viertelstunde am Tag."},
    {"I love how friendly this club is.", "Me encanta el buen ambiente de este club.",
     "J’adore l’ambiance de ce club.", "Ich mag es, wie nett es in diesem Club ist."},
    {"Back from a walk with a clear head.", "De vuelta del paseo, con la cabeza despejada.",
     "De retour de balade, les idées claires.", "Zurück vom Spaziergang, Kopf wieder frei."},
    {"Every little bit helps, keep them coming.", "Todo suma, ¡a seguir así!",
     "Chaque petit point compte, continuez !", "Jeder Punkt hilft, weiter so!"},
    {"Away for the weekend, but the phone comes with me.",
     "Me voy unos días, pero el celular viene conmigo.",
     "Je pars quelques jours, mais le téléphone vient avec moi.",
     "Bin ein paar Tage weg, aber das Handy kommt mit."},
    {"Does anyone else say the answers out loud?", "¿Alguien más dice las respuestas en voz alta?",
     "Vous aussi, vous dites les réponses à voix haute ?",
     "Sagt noch jemand die Lösungen laut vor sich hin?"},
    {"Burnt the toast again. Worth it.", "Se me volvió a quemar el pan. Valió la pena.",
     "J’ai encore brûlé les tartines. Ça valait le coup.",
     "Schon wieder den Toast verbrannt. War es wert."},
    {"Waiting room, forty minutes. Good for the club, at least.",
     "Cuarenta minutos en la sala de espera. Al menos le sirve al club.",
     "Quarante minutes de salle d’attente. Le club en profite.",
     "Vierzig Minuten Wartezimmer. Wenigstens hat der Club was davon."},
    {"I learned something new today!", "¡Hoy aprendí algo nuevo!",
     "J’ai appris quelque chose aujourd’hui !", "Heute was Neues gelernt!"},
    {"Slow start for me, I'll catch up.", "Hoy empiezo despacio, pero ya los alcanzo.",
     "Je démarre doucement, je vais me rattraper.", "Ich komme langsam in Gang, hole aber auf."},
    {"My tea went cold again. This game is to blame.",
     "Se me volvió a enfriar el té. Culpa del juego.",
     "Mon thé a encore refroidi. C’est la faute du jeu.",
     "Mein Tee ist schon wieder kalt. Das Spiel ist schuld."},
    {"One word was missing for ten minutes. It had three letters.",
     "Diez minutos por una sola palabra. Tenía tres letras.",
     "Dix minutes pour un seul mot. Il avait trois lettres.",
     "Zehn Minuten für ein einziges Wort. Es hatte drei Buchstaben."},
    {"My sister plays too now. Wish me luck.", "Ahora también juega mi hermana. Deséenme suerte.",
     "Ma sœur joue aussi, maintenant. Souhaitez-moi bonne chance.",
     "Meine Schwester spielt jetzt auch. Wünscht mir Glück."},
    {"The garden can wait.", "El jardín puede esperar.", "Le jardin attendra.",
     "Der Garten kann warten."},
    {"First level of the day before breakfast. Still asleep, but won.",
     "Primer nivel antes del desayuno. Con sueño, pero ganado.",
     "Premier niveau avant le petit-déjeuner. Pas réveillé, mais gagné.",
     "Erstes Level vor dem Frühstück. Noch im Halbschlaf, aber gewonnen."},
    {"I come here to relax, and it works.", "Vengo aquí a relajarme, y funciona.",
     "Je viens ici pour me détendre, et ça marche.",
     "Ich komme zum Entspannen her, und es klappt."},
    {"Soup is on the stove. Ten minutes left for the club.",
     "La sopa está en la estufa. Diez minutos para el club.",
     "La soupe est sur le feu. Dix minutes pour le club.",
     "Die Suppe kocht. Zehn Minuten für den Club."},
    {"Lost my streak to a sneeze.", "Perdí la racha por un estornudo.",
     "J’ai perdu ma série à cause d’un éternuement.", "Beim Niesen die Serie verloren."},
    {"What a nice way to start the evening.", "Qué linda forma de empezar la noche.",
     "Quelle belle façon de commencer la soirée.", "So fängt der Abend gut an."},
    {"I promised to go to bed an hour ago.", "Prometí irme a dormir hace una hora.",
     "J’avais promis d’aller au lit il y a une heure.",
     "Ich wollte schon vor einer Stunde ins Bett."},
    {"Today everything falls into place.", "Hoy todo me sale a la primera.",
     "Aujourd’hui, tout s’enchaîne.", "Heute läuft es wie von selbst."},
    {"Today nothing falls into place.", "Hoy no me sale nada.", "Aujourd’hui, rien ne vient.",
     "Heute fällt mir gar nichts ein."},
    {"The dog wants a walk, I want one more level.",
     "El perro quiere salir, yo quiero un nivel más.",
     "Le chien veut sortir, moi je veux encore un niveau.",
     "Der Hund will raus, ich will noch ein Level."},
    {"Lunch break, see you in a bit.", "Hora del almuerzo, nos vemos al rato.",
     "Pause déjeuner, à tout à l’heure.", "Mittagspause, bis gleich."},
    {"My phone says I play a lot. My phone should mind its own business.",
     "Mi celular dice que juego mucho. Que se ocupe de sus cosas.",
     "Mon téléphone dit que je joue beaucoup. De quoi je me mêle ?",
     "Mein Handy sagt, ich spiele viel. Geht das Handy gar nichts an."},
    {"Small steps, but we get there.", "Pasito a paso, pero llegamos.",
     "Petit à petit, on y arrive.", "Kleine Schritte, aber wir kommen an."}};
// Topic 1, so its lines are stored as 100 to 102. The texts speak of promotion places and of
// holding on until Sunday, so they only suit a club that stands high in a season ending then.
constexpr Saying kAtTheTopSayings[] = {
    {"We're in the promotion places! Keep going!", "¡Estamos en puestos de ascenso! ¡A seguir!",
     "On est bien placés pour monter ! On continue !",
     "Wir stehen auf einem Aufstiegsplatz! Weiter so!"},
    {"Look at that ranking. Well done, us.", "¡Qué clasificación! ¡Bravo, equipo!",
     "Ce classement ! Bravo à nous.", "Was für eine Tabelle! Gut gemacht, Leute."},
    {"Let's hold on to this until Sunday.", "Hay que aguantar así hasta el domingo.",
     "On tient bon jusqu’à dimanche.", "Das halten wir bis Sonntag."}};
constexpr Saying kInTheMiddleSayings[] = {
    {"The top two aren't far away.", "Los dos primeros no están lejos.",
     "Les deux premiers ne sont pas loin.", "Die ersten zwei sind nicht weit weg."},
    {"One good evening and we move up a place.", "Una buena noche y subimos un puesto.",
     "Une bonne soirée et on gagne une place.", "Ein guter Abend, und wir rücken einen Platz vor."},
    {"Shall we try for promotion this week?", "¿Vamos por el ascenso esta semana?",
     "On vise la montée cette semaine ?", "Wollen wir diese Woche aufsteigen?"}};
constexpr Saying kAtTheBottomSayings[] = {
    {"We need a few more points this week, friends.",
     "Nos hacen falta unos puntos más esta semana.",
     "Il nous faut encore quelques points cette semaine, les amis.",
     "Diese Woche brauchen wir noch ein paar Punkte, Leute."},
    {"Not our best week. Let's climb a bit!", "No es nuestra mejor semana. ¡A remontar!",
     "Pas notre meilleure semaine. On remonte !", "Nicht unsere beste Woche. Da geht noch was!"},
    {"The others are running away from us!", "¡Los demás se nos escapan!",
     "Les autres nous échappent !", "Die anderen laufen uns davon!"}};
constexpr Saying kWelcomeSayings[] = {
    {"Welcome, {}!", "¡Hola, {}! Qué bueno que viniste.", "Bienvenue, {} !", "Willkommen, {}!"},
    {"Hi {}, good to have you here.", "Hola, {}, un gusto tenerte aquí.",
     "Salut {}, ça fait plaisir de te voir ici.", "Hi {}, schön, dass du da bist."},
    {"Hello {}! Make yourself at home.", "¡Hola, {}! Estás en tu casa.",
     "Bonjour {} ! Fais comme chez toi.", "Hallo {}! Fühl dich wie zu Hause."}};
constexpr Saying kArrivalSayings[] = {
    {"Hi all, thanks for having me!", "¡Hola a todos, gracias por recibirme!",
     "Salut à tous, merci pour l’accueil !", "Hi zusammen, danke für die Aufnahme!"},
    {"Hello! Nice club.", "¡Hola! Qué buen club.", "Bonjour ! Sympa, ce club.",
     "Hallo! Netter Club."},
    {"New here. I play a little every day.", "Acabo de llegar. Juego un poco cada día.",
     "Je viens d’arriver. Je joue un peu tous les jours.",
     "Neu hier. Ich spiele jeden Tag ein bisschen."}};
constexpr Saying kHelloSayings[] = {{"Hi {}!", "¡Hola, {}!", "Salut {} !", "Hi {}!"},
                                    {"Hello {}, how is it going?", "Hola, {}, ¿qué tal?",
                                     "Bonjour {}, ça va ?", "Hallo {}, wie läuft's?"},
                                    {"Hey {}!", "¡Buenas, {}!", "Coucou {} !", "Hey {}!"}};
constexpr Saying kAnswerSayings[] = {
    {"Good question, {}. I wish I knew.", "Buena pregunta, {}. Ojalá lo supiera.",
     "Bonne question, {}. J’aimerais bien le savoir.", "Gute Frage, {}. Wüsste ich auch gern."},
    {"I've been wondering about that too.", "Yo también me lo pregunto.",
     "Je me suis posé la même question.", "Das frage ich mich auch."},
    {"Not sure, {}. Anybody else?", "Ni idea, {}. ¿Alguien lo sabe?",
     "Aucune idée, {}. Quelqu’un sait ?", "Weiß ich nicht genau, {}. Sonst jemand?"}};
constexpr Saying kNodSayings[] = {
    {"Good to hear from you, {}.", "Qué gusto leerte, {}.", "Ça fait plaisir de te lire, {}.",
     "Schön, von dir zu hören, {}."},
    {"Thanks for stopping by, {}!", "¡Gracias por pasar, {}!", "Merci pour ta visite, {} !",
     "Danke fürs Vorbeischauen, {}!"},
    {"Happy playing, {}!", "¡Que te diviertas, {}!", "Amuse-toi bien, {} !",
     "Viel Spaß beim Spielen, {}!"}};

// By topic.
constexpr std::span<const Saying> kSayings[] = {
    kEveryDaySayings, kAtTheTopSayings, kInTheMiddleSayings, kAtTheBottomSayings, kWelcomeSayings,
    kArrivalSayings,  kHelloSayings,    kAnswerSayings,      kNodSayings};
// The step between the first lines of two topics, so no list may grow beyond 100 sayings: the
// 101st of topic 0 would get number 100, which is the first of topic 1. Another value would make
// entries already on the walls point to other sayings. A new topic goes to the end of the list
// above for the same reason.
constexpr int kMostOfATopic = 100;

// Motto picks from these by place, and MottoInLanguage finds them by their English text. Rewording
// an English text means that a motto kept in the old words is no longer translated; the other
// three languages can be reworded freely. A new entry changes which motto a number gives: with 13
// of them, number 13 is the first again, with 14 it would be the last.
constexpr Saying kMottos[] = {
    {"Play a little every day.", "Jugar un poco cada día.", "Jouer un peu chaque jour.",
     "Jeden Tag ein bisschen spielen."},
    {"Friendly folk, no pressure.", "Buena gente, sin presión.", "Des gens sympas, sans pression.",
     "Nette Leute, kein Druck."},
    {"We climb together.", "Subimos en equipo.", "On grimpe ensemble.",
     "Wir steigen gemeinsam auf."},
    {"Come for the prizes, stay for the chat.", "Ven por los premios, quédate por la charla.",
     "Viens pour les prix, reste pour papoter.", "Komm wegen der Preise, bleib wegen der Leute."},
    {"Every point counts!", "¡Cada punto cuenta!", "Chaque point compte !", "Jeder Punkt zählt!"},
    {"Relaxed, but we like to win.", "Sin prisas, pero nos gusta ganar.",
     "Détendus, mais on aime gagner.", "Entspannt, aber wir gewinnen gern."},
    {"Beginners are very welcome.", "¿Acabas de empezar? Este es tu club.",
     "Les débutants sont les bienvenus.", "Neulinge sind herzlich willkommen."},
    {"Next stop: the top.", "Próxima parada: la cima.", "Prochain arrêt : le sommet.",
     "Nächster Halt: die Spitze."},
    {"Think first, tap later.", "Primero pensar, luego tocar.",
     "Réfléchir d’abord, toucher ensuite.", "Erst denken, dann tippen."},
    {"Kettle on, brains on.", "Café caliente, mente despierta.", "Café chaud, neurones en éveil.",
     "Kaffee an, Köpfchen an."},
    {"Small club, big plans.", "Club pequeño, grandes planes.", "Petit club, grands projets.",
     "Kleiner Club, große Pläne."},
    {"Nobody gets stuck alone.", "Aquí nadie se atasca a solas.",
     "Ici, personne ne bloque tout seul.", "Hier hängt niemand allein fest."},
    {"Just one more, then bed.", "Una más y a dormir.", "Encore une et au lit.",
     "Nur noch eins, dann ins Bett."}};

}  // namespace

// Any number from 0 up chooses a saying, as it wraps around at the end of the list: topic 4 with
// number 7 has three sayings, 7 % 3 is 1, and the line is 401. A negative number must not come in,
// since the signed remainder would keep its sign and lead into the topic before.
int ClubTalk::Line(Topic topic, int64_t number) {
  return topic * kMostOfATopic + static_cast<int>(number % std::ssize(kSayings[topic]));
}

// Keeps the number instead of the words, so that one entry can be read in several languages.
// Neither name may contain the mark: the entry would then split into more than three parts and be
// shown raw. `to` may be empty for a saying that addresses nobody.
std::string ClubTalk::Entry(std::string_view speaker, int line, std::string_view to) {
  return Concat(speaker, kMark, line, kMark, to);
}

std::string ClubTalk::InLanguage(const std::string& entry, std::string_view language) {
  const std::vector<std::string> parts = Split(entry, kMark);
  // Both a wrong number of parts and a middle part that is not a number end as -1, so one test
  // below covers them.
  const int line = parts.size() == 3 ? Json(parts[1]).Int(-1) : -1;
  // The reverse of Line: 401 gives topic 4 and place 1. For -1 the results mean nothing, as the
  // negative remainder turns into a huge size.
  const size_t topic = line / kMostOfATopic, place = line % kMostOfATopic;
  if (line < 0 || topic >= std::size(kSayings) || place >= kSayings[topic].size()) return entry;
  // Only the saying is translated. The names of the speaker and of the one spoken to stay as they
  // were when the entry was written, even if somebody has changed his name since.
  return Concat(parts[0], ": ", Format(kSayings[topic][place].In(language), parts[2]));
}

// Always the English text, as that is the form MottoInLanguage recognizes. The view points into
// the constant table, so it stays valid as long as the program runs.
std::string_view ClubTalk::Motto(int number) {
  // The size is unsigned, so the remainder lies within the table for any number: 15 gives place 2,
  // "We climb together."
  return kMottos[number % std::size(kMottos)].english;
}

// To be used when a motto is shown, not when it is stored, for a translated one would not be
// recognized again. One that is not in the table comes back as the same view, so it lives only as
// long as the caller's text.
std::string_view ClubTalk::MottoInLanguage(std::string_view motto, std::string_view language) {
  // The whole text has to match, with capitals and punctuation. A motto that somebody typed in
  // exactly these English words is translated as well, since nothing tells the two apart.
  const auto known = std::ranges::find(kMottos, motto, &Saying::english);
  return known == std::end(kMottos) ? motto : known->In(language);
}
