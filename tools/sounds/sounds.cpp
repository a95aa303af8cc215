// Makes every sound of the garden out of recipes.json.
//
//   cmake --build --preset release --target sounds
//   build/release/sounds                  writes assets/sounds/NAME.ogg for every recipe
//   build/release/sounds block popup      only these
//
// A sound is a few layers that sound together; a piece of music is the same layers played from a score. The settings of
// a layer are explained at `Layer`, those of a whole sound at `Sound`, scores at `Steps`.
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <future>
#include <map>
#include <nlohmann/json.hpp>
#include <numbers>
#include <random>
#include <sstream>
#include <stdexcept>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

namespace {

using Json = nlohmann::json;

const std::string kClips = "assets/sounds/", kRecipes = "tools/sounds/recipes.json";
constexpr double kRate = 44100;
constexpr double kCircle = 2 * std::numbers::pi;

// ---- Units ----------------------------------------------------------------------------------------------------------

double Gain(double decibels) { return std::pow(10, decibels / 20); }
double Decibels(double gain) { return 20 * std::log10(std::max(gain, 1e-9)); }
double Hertz(double note) { return 440 * std::exp2((note - 69) / 12); }

// "G4", "F#3", "Bb5" give the number of the key, 60 for C4. "160" is a frequency, "x" is for what has no pitch.
double Note(const std::string& name) {
  if (name == "x") return 60;
  if (std::isdigit(name.at(0))) return 69 + 12 * std::log2(std::stod(name) / 440);
  const std::size_t letter = std::string("C.D.EF.G.A.B").find(name[0]);
  if (letter == std::string::npos) throw std::runtime_error("no such note: " + name);
  const bool sharp = name.at(1) == '#', flat = name.at(1) == 'b';
  return letter + sharp - flat + 12 * (std::stoi(name.substr(1 + (sharp || flat))) + 1);
}

std::vector<std::string> Words(const std::string& text, char separator = ' ') {
  std::vector<std::string> words;
  std::istringstream stream(text);
  for (std::string word; std::getline(stream, word, separator);)
    if (!word.empty()) words.push_back(word);
  return words;
}

// The same dice for the same sound, so that it comes out alike every time.
class Dice {
 public:
  explicit Dice(const std::string& name) {
    std::seed_seq seed(name.begin(), name.end());
    engine_.seed(seed);
  }

  // Between -1 and 1.
  double operator()() { return engine_() / 2147483647.5 - 1; }

 private:
  std::mt19937 engine_;
};

// A value that stands still, or moves from one to another: quickly at first, then settling.
struct Moving {
  double from = 0, to = 0, seconds = 0;

  double At(double time) const { return to + (from - to) * Rest(time); }
  double HertzAt(double time) const { return to * std::pow(from / to, Rest(time)); }
  explicit operator bool() const { return from != 0 || to != 0; }

 private:
  double Rest(double time) const { return time < seconds ? (1 - time / seconds) * (1 - time / seconds) : 0; }
};

void from_json(const Json& json, Moving& value) {
  value = json.is_array() ? Moving{json.at(0), json.at(1), json.at(2)} : Moving{json, json, 0};
}
void to_json(Json& json, const Moving& value) { json = {value.from, value.to, value.seconds}; }

// ---- What sounds ----------------------------------------------------------------------------------------------------

// One thing that sounds. Times are in seconds, pitches in semitones, strengths in dB. A value marked ~ may also move:
// [from, to, seconds].
struct Layer {
  std::string wave = "sine";  // sine, triangle, square, fm, noise, wind (noise with a pitch), or a name of kStruck
  std::string note = "C4";    // one or several, one after the other: "G4 B4 D5"
  Moving bend;                // ~ away from the note
  Moving vibrato;             // ~ how far it trembles
  Moving depth{1, 1, 0};      // ~ fm: how much a second wave bends the first; more is brighter
  double ratio = 1;           // fm: how many times faster the second wave is

  double gain = 0;
  double attack = 0.002;  // until it is there
  double hold = 0;        // how long it stays
  double held = 0;        // in music: the share of its written length that it stays
  double decay = 0.1;     // until it is gone
  double ring = 0.5;      // struck things need no hold and decay: until their lowest tone is gone

  Moving low, high;  // ~ keeps only what is lower than `low` and higher than `high`, in Hertz
  double pan = 0;    // -1 left, 1 right
  double wide = 0;   // two of them, left and right, this far apart in pitch

  double at = 0;     // when it begins
  double every = 0;  // the time between several notes
  double times = 0;  // how many there are; if not said, each written note once
  double fade = 0;   // how much each is louder than the one before
  double loose = 0;  // how far each strays from its time, as a share of `every`
  double vary = 0;   // how far each strays from its pitch
};

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Layer, wave, note, bend, vibrato, depth, ratio, gain, attack, hold,
                                                held, decay, ring, low, high, pan, wide, at, every, times, fade, loose,
                                                vary)

// A whole sound, or a piece of music. { "like": "popup", … } takes what it does not say from another one.
struct Sound {
  double loud = -26;         // how loud it seems in its loudest moment, or a piece of music as a whole
  double drive = 0;          // rounds off the strongest moments, as wood and tape do; 1 is gentle
  std::vector<double> room;  // [how loud a small walled place answers, for how long]
  std::vector<Json> layers;  // what sounds together; { "play": "kalimba", … } stands for the layers of an instrument

  double tempo = 90;                                        // music has layers with a score each: its tracks
  int bar = 8, bars = 8;                                    // steps in a bar, two for each beat, and bars in the piece
  double swing = 0.5;                                       // where between two beats the step in the middle falls
  std::vector<double> dynamics{0};                          // how loud it is played, evenly spread over the piece
  std::map<std::string, std::vector<std::string>> phrases;  // see Steps
  std::vector<Json> tracks;
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Sound, loud, drive, room, layers, tempo, bar, bars, swing, dynamics,
                                                phrases, tracks)

// Reads settings, and refuses one that does not exist.
template <class Settings>
Settings Read(const Json& json) {
  const Json known = Settings{};
  for (const auto& [key, value] : json.items())
    if (!known.contains(key)) throw std::runtime_error("there is no setting \"" + key + "\"");
  return json;
}

// A tone of a struck thing. Its pitch and how long it lasts are shares of the lowest tone's.
struct Tone {
  double pitch, strength, lasting;
};

const std::map<std::string, std::vector<Tone>> kStruck = {
    {"marimba", {{1, 1, 1}, {3.98, .2, .25}, {9.6, .06, .08}}},
    {"kalimba", {{1, 1, 1}, {2, .1, .5}, {5.4, .16, .14}, {10.9, .05, .06}}},
    {"chime", {{1, 1, 1}, {2.76, .3, .4}, {5.4, .12, .18}, {8.93, .05, .08}}},
    {"bell", {{1, 1, 1}, {1.004, .5, .9}, {2, .22, .6}, {3, .3, .42}, {4.17, .14, .25}, {5.43, .08, .15}}},
    {"glass", {{1, 1, 1}, {2.32, .5, .6}, {4.25, .28, .35}, {6.63, .12, .2}}},
    {"wood", {{1, 1, 1}, {2.42, .55, .55}, {4.1, .3, .35}, {6.2, .14, .2}}},
    {"stone", {{1, 1, 1}, {1.47, .8, .8}, {2.09, .7, .6}, {2.76, .6, .5}, {3.9, .5, .4}, {5.6, .35, .3}}},
    {"copper", {{1, 1, 1}, {1.58, .6, .8}, {2.24, .5, .9}, {2.92, .4, .6}, {4.46, .3, .4}, {6.1, .2, .25}}},
    {"skin", {{1, 1, 1}, {1.59, .45, .6}, {2.14, .25, .4}, {2.65, .12, .3}}},
    {"string",
     [] {  // plucked at a fifth of its length
       std::vector<Tone> tones;
       for (int k = 1; k <= 14; ++k)
         tones.push_back({k * std::sqrt(1 + 0.0002 * k * k), 1.7 * std::abs(std::sin(k * std::numbers::pi / 5)) / k,
                          1 / (0.7 + 0.3 * k)});
       return tones;
     }()},
};

// The wave of a layer, asked for at each moment: `turns` counts its circles since the beginning. `force` is how much
// harder than usual a thing is struck, in dB: soft strokes are duller.
std::function<double(double turns, double time)> Wave(const Layer& layer, double force, Dice& dice) {
  if (layer.wave == "sine") return [](double turns, double) { return std::sin(kCircle * turns); };
  if (layer.wave == "triangle")
    return [](double turns, double) { return 0.7 * std::asin(0.97 * std::sin(kCircle * turns)); };
  if (layer.wave == "square")
    return [](double turns, double) { return 0.8 * std::tanh(2.5 * std::sin(kCircle * turns)); };
  if (layer.wave == "fm")
    return [&layer](double turns, double time) {
      return std::sin(kCircle * turns + layer.depth.At(time) * std::sin(kCircle * turns * layer.ratio));
    };
  if (layer.wave == "noise" || layer.wave == "wind") return [&dice](double, double) { return dice(); };
  if (!kStruck.contains(layer.wave)) throw std::runtime_error("nothing sounds like " + layer.wave);

  struct Sounding {
    double pitch, strength, keep;  // keep: what is left of it a moment later
  };
  std::vector<Sounding> tones;
  for (const Tone& tone : kStruck.at(layer.wave)) {
    const double luck = tone.pitch > 1.01 ? Gain(force) * (1 + 0.25 * dice()) : 1;  // no two strokes are quite alike
    tones.push_back({tone.pitch, tone.strength * luck, std::pow(0.001, 1 / (tone.lasting * layer.ring * kRate))});
  }
  return [tones](double turns, double) mutable {
    double sum = 0;
    for (Sounding& tone : tones)
      if (tone.strength > 1e-5) {
        sum += tone.strength * std::sin(kCircle * turns * tone.pitch);
        tone.strength *= tone.keep;
      }
    return sum;
  };
}

// ---- Where it sounds ------------------------------------------------------------------------------------------------

// Two channels of sound. A loop is given its length, and what runs over its end goes on at its beginning.
struct Mix {
  std::vector<double> left, right;
  bool loop;

  explicit Mix(std::size_t length = 0) : left(length), right(length), loop(length > 0) {}

  void Add(std::size_t at, double toLeft, double toRight) {
    if (loop)
      at %= left.size();
    else if (at >= left.size())
      left.resize(at + 1), right.resize(at + 1);
    left[at] += toLeft;
    right[at] += toRight;
  }
};

// Parts a sound at a frequency, 12 dB an octave.
class Filter {
 public:
  double Low(double in, double hertz) { return Run(in, hertz, kEven), low_; }
  double High(double in, double hertz) { return Run(in, hertz, kEven), in - kEven * band_ - low_; }
  // Leaves a band so narrow that it whistles.
  double Band(double in, double hertz) { return Run(in, hertz, 0.06), 0.25 * band_; }

 private:
  static constexpr double kEven = std::numbers::sqrt2;

  void Run(double in, double hertz, double damping) {
    if (hertz != hertz_) slope_ = std::tan(std::numbers::pi * std::clamp(hertz / kRate, 0.0001, 0.45));
    hertz_ = hertz;
    const double high = (in - (damping + slope_) * first_ - second_) / (1 + slope_ * (damping + slope_));
    band_ = slope_ * high + first_;
    first_ = slope_ * high + band_;
    low_ = slope_ * band_ + second_;
    second_ = slope_ * band_ + low_;
  }

  double hertz_ = 0, slope_ = 0, first_ = 0, second_ = 0, band_ = 0, low_ = 0;
};

// A small walled place: sixteen delays that feed one another and lose treble on every round.
class Room {
 public:
  explicit Room(double seconds) {
    for (int i = 0; i < kWalls; ++i) {
      walls_[i].resize(std::min(1.0, 0.4 + 0.4 * seconds) * (601 + 17 * i + 10 * i * i));
      keep_[i] = std::pow(0.001, walls_[i].size() / kRate / seconds) / std::sqrt(kWalls);
    }
  }

  // What comes back from the walls.
  std::pair<double, double> operator()(double left, double right) {
    double out[kWalls], back[2] = {};
    for (int i = 0; i < kWalls; ++i) {
      out[i] = walls_[i][time_ % walls_[i].size()];
      back[i % 2] += i % 4 < 2 ? out[i] : -out[i];
    }
    for (int apart = 1; apart < kWalls; apart *= 2)  // everything goes everywhere
      for (int i = 0; i < kWalls; ++i)
        if (!(i & apart))
          std::tie(out[i], out[i + apart]) = std::pair(out[i] + out[i + apart], out[i] - out[i + apart]);
    for (int i = 0; i < kWalls; ++i) {
      dull_[i] += 0.55 * (out[i] * keep_[i] - dull_[i]);
      walls_[i][time_ % walls_[i].size()] = dull_[i] + (i % 2 ? right : left) / 2;
    }
    ++time_;
    return {back[0], back[1]};
  }

 private:
  static constexpr int kWalls = 16;
  std::vector<double> walls_[kWalls];
  double keep_[kWalls], dull_[kWalls] = {};
  std::size_t time_ = 0;
};

// ---- Playing --------------------------------------------------------------------------------------------------------

// Plays one note. `length` is how long it is written in a score, `force` how much harder than usual it is played.
void Strike(const Layer& layer, double note, double start, double length, double force, Dice& dice, Mix& mix) {
  if (layer.wide > 0) {
    for (int side : {-1, 1}) {
      Layer one = layer;
      one.wide = 0;
      one.gain -= 3;
      one.pan = std::clamp(layer.pan + 0.7 * side, -1.0, 1.0);
      Strike(one, note + side * layer.wide / 2, start, length, force, dice, mix);
    }
    return;
  }
  const double hold = layer.attack + layer.hold + layer.held * length;
  const bool struck = kStruck.contains(layer.wave), rings = struck && layer.hold + layer.held == 0;
  const double end = rings ? layer.ring : struck ? std::min(layer.ring, hold + layer.decay) : hold + layer.decay;

  const auto wave = Wave(layer, force, dice);
  const double strength = Gain(layer.gain + force) * std::numbers::sqrt2;
  const double toLeft = strength * std::cos((1 + layer.pan) * std::numbers::pi / 4);
  const double toRight = strength * std::sin((1 + layer.pan) * std::numbers::pi / 4);
  const std::size_t first = std::llround(start * kRate);
  Filter low, high, band;
  double turns = 0;
  for (std::size_t i = 0; i < end * kRate; ++i) {
    const double time = i / kRate;
    const double tremble = layer.vibrato ? layer.vibrato.At(time) * std::sin(kCircle * 5.6 * time) : 0;
    const double hertz = Hertz(note + layer.bend.At(time) + tremble);
    double value = wave(turns, time);
    turns += hertz / kRate;
    if (layer.wave == "wind") value = band.Band(value, hertz);
    if (layer.low) value = low.Low(value, layer.low.HertzAt(time));
    if (layer.high) value = high.High(value, layer.high.HertzAt(time));

    if (time < layer.attack) value *= 0.5 - 0.5 * std::cos(std::numbers::pi * time / layer.attack);
    if (time > hold && !rings) value *= std::pow(0.001, (time - hold) / layer.decay);
    value *= std::min(1.0, (end - time) / 0.004);
    mix.Add(first + i, value * toLeft, value * toRight);
  }
}

// Plays the notes of a layer, one after the other.
void Play(const Layer& layer, Dice& dice, Mix& mix) {
  const std::vector<std::string> notes = Words(layer.note);
  const int times = layer.times > 0 ? layer.times : notes.size();
  for (int i = 0; i < times; ++i) {
    const double stray = i > 0 ? layer.loose * dice() : 0;  // the first is on time
    Strike(layer, Note(notes[i % notes.size()]) + layer.vary * dice(), layer.at + layer.every * (i + stray), 0,
           layer.fade * i + 3 * stray, dice, mix);
  }
}

// The steps of a score, which names its phrases in turn: "tune 8 shake*4" has eight silent bars in the middle. A phrase
// has one word for each step: G4 is a note, - holds it on, . is silence; G4+B4 sound together, G4,A4 share the step;
// ! is louder, ? softer.
std::vector<std::string> Steps(const Sound& piece, const std::string& score) {
  std::vector<std::string> steps;
  for (const std::string& word : Words(score)) {
    if (std::isdigit(word[0])) {
      steps.insert(steps.end(), std::stoi(word) * piece.bar, ".");
      continue;
    }
    const std::vector<std::string> phrase = Words(word, '*');
    for (int times = phrase.size() > 1 ? std::stoi(phrase[1]) : 1; times > 0; --times)
      for (const std::string& line : piece.phrases.at(phrase[0]))
        for (const std::string& bar : Words(line, '|')) {
          const std::vector<std::string> words = Words(bar);
          if (std::ssize(words) != piece.bar) throw std::runtime_error("a bar is too short or too long: " + bar);
          steps.insert(steps.end(), words.begin(), words.end());
        }
  }
  if (std::ssize(steps) != piece.bar * piece.bars)
    throw std::runtime_error("a score is too short or too long: " + score);
  return steps;
}

// Plays a score with the layers of an instrument.
void PlayScore(const Sound& piece, const std::string& score, const std::vector<Layer>& instrument, Dice& dice,
               Mix& mix) {
  const std::vector<std::string> steps = Steps(piece, score);
  const double step = mix.left.size() / kRate / steps.size();
  const double late = step * (2 * piece.swing - 1);  // of every second step
  for (std::size_t i = 0; i < steps.size(); ++i) {
    if (steps[i] == "." || steps[i] == "-") continue;
    std::size_t next = i + 1;
    while (next < steps.size() && steps[next] == "-") ++next;

    const double place = static_cast<double>(i) / steps.size() * piece.dynamics.size();
    const std::size_t here = place;
    const double swell =
        std::lerp(piece.dynamics[here], piece.dynamics[(here + 1) % piece.dynamics.size()], place - here);

    const std::vector<std::string> shares = Words(steps[i], ',');
    for (std::size_t k = 0; k < shares.size(); ++k) {
      const double share = static_cast<double>(k) / shares.size();
      const double length = step * (k + 1 < shares.size() ? 1.0 / shares.size() : next - i - share);
      double start = (i + share) * step + (i % 2 ? late : 0) + 0.006 * (1 + dice());  // nobody plays like a clock
      for (std::string name : Words(shares[k], '+')) {
        const double accent = name.back() == '!' ? 3 : name.back() == '?' ? -5 : 0;
        if (accent != 0) name.pop_back();
        for (const Layer& layer : instrument)
          Strike(layer, Note(name), start, length, accent + swell + dice(), dice, mix);
        start += 0.012;  // nor strikes a chord all at once
      }
    }
  }
}

// ---- Finishing ------------------------------------------------------------------------------------------------------

double Peak(const Mix& mix) {
  double peak = 0;
  for (const std::vector<double>* side : {&mix.left, &mix.right})
    for (double value : *side) peak = std::max(peak, std::abs(value));
  return peak;
}

void Change(Mix& mix, const std::function<double(double)>& change) {
  for (std::vector<double>* side : {&mix.left, &mix.right})
    for (double& value : *side) value = change(value);
}

// Lets the mix sound in a room. A loop runs through it twice, so that its beginning already holds its end's echo.
void AddRoom(Mix& mix, double gain, double seconds) {
  if (!mix.loop) mix.Add(mix.left.size() + seconds * kRate, 0, 0);
  const Mix dry = mix;
  Room room(seconds);
  Filter high[2], low[2];
  for (int round = mix.loop ? 0 : 1; round < 2; ++round)
    for (std::size_t i = 0; i < mix.left.size(); ++i) {
      const auto [left, right] = room(high[0].High(dry.left[i], 250), high[1].High(dry.right[i], 250));
      mix.left[i] = dry.left[i] + Gain(gain) * low[0].Low(left, 6000);
      mix.right[i] = dry.right[i] + Gain(gain) * low[1].Low(right, 6000);
    }
}

// Makes a clip of an effect: one channel without the hum below hearing, which ends softly once nothing can be heard.
void Trim(Mix& mix) {
  Filter hum;
  for (std::size_t i = 0; i < mix.left.size(); ++i)
    mix.left[i] = mix.right[i] = hum.High((mix.left[i] + mix.right[i]) / 2, 40);
  const double silence = Peak(mix) * Gain(-58);
  std::size_t end = mix.left.size();
  while (end > 1 && std::abs(mix.left[end - 1]) < silence) --end;
  const std::size_t soft = std::min<std::size_t>(end, 0.012 * kRate);
  for (std::size_t i = 1; i <= soft; ++i) mix.left[end - i] *= 0.5 - 0.5 * std::cos(std::numbers::pi * (i - 1) / soft);
  mix.left.resize(end);
  mix.right = mix.left;
}

// How loud it seems where it is loudest for so long, in dB: bass counts less than treble.
double Loudness(const Mix& mix, double seconds) {
  std::vector<double> power(mix.left.size());
  for (const std::vector<double>* side : {&mix.left, &mix.right}) {
    Filter bass, treble;
    for (std::size_t i = 0; i < side->size(); ++i) {
      const double heard = bass.High((*side)[i], 60);
      power[i] += std::pow(heard + 0.58 * treble.High(heard, 1700), 2) / 2;
    }
  }
  const std::size_t window = std::llround(seconds * kRate);
  double sum = 0, most = 0;
  for (std::size_t i = 0; i < power.size(); ++i) {
    sum += power[i] - (i >= window ? power[i - window] : 0);
    most = std::max(most, sum);
  }
  return Decibels(std::sqrt(most / window));
}

void Write(const Mix& mix, const std::string& path) {
  SF_INFO info{};
  info.samplerate = kRate;
  info.channels = mix.loop ? 2 : 1;
  info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
  double quality = mix.loop ? 0.25 : 0.7;
  sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
  for (std::size_t i = 0; i < mix.left.size(); ++i) {
    const double frame[] = {mix.left[i], mix.right[i]};
    sf_writef_double(file, frame, 1);
  }
  if (sf_error(file) != SF_ERR_NO_ERROR) throw std::runtime_error(path + ": " + sf_strerror(file));
  sf_close(file);
}

// ---- Recipes --------------------------------------------------------------------------------------------------------

// A recipe together with what it takes from others.
Json Whole(const Json& recipes, const std::string& name) {
  Json recipe = recipes.at(name);
  if (!recipe.contains("like")) return recipe;
  Json whole = Whole(recipes, recipe["like"]);
  recipe.erase("like");
  whole.update(recipe);
  return whole;
}

// The layers that a recipe's layer stands for: itself, or those of its instrument, each changed by what else it says.
std::vector<Layer> Layers(Json layer, const Json& instruments) {
  if (!layer.contains("play")) return {Read<Layer>(layer)};
  const Json& instrument = instruments.at(layer["play"].get<std::string>());
  layer.erase("play");
  std::vector<Layer> layers;
  for (Json part : instrument) {
    const double gain = part.value("gain", 0.0) + layer.value("gain", 0.0);
    part.update(layer);
    part["gain"] = gain;
    layers.push_back(Read<Layer>(part));
  }
  return layers;
}

// Makes one sound and gives a line about it.
std::string Render(const std::string& name, const Json& book) {
  const Sound sound = Read<Sound>(Whole(book.at("sounds"), name));
  const Json& instruments = book.at("instruments");
  Dice dice(name);
  Mix mix(sound.tracks.empty() ? 0 : std::llround(sound.bars * sound.bar / 2.0 * 60 / sound.tempo * kRate));
  for (const Json& written : sound.layers)
    for (const Layer& layer : Layers(written, instruments)) Play(layer, dice, mix);
  for (Json track : sound.tracks) {
    const std::string score = track.at("score");
    track.erase("score");
    PlayScore(sound, score, Layers(track, instruments), dice, mix);
  }

  if (sound.drive > 0) {
    const double drive = sound.drive / Peak(mix);
    Change(mix, [drive](double value) { return std::tanh(drive * value); });
  }
  if (!sound.room.empty()) AddRoom(mix, sound.room.at(0), sound.room.at(1));
  if (!mix.loop) Trim(mix);

  const double seconds = mix.left.size() / kRate, moment = mix.loop ? seconds : 0.2;
  const double gain = std::min(Gain(sound.loud - Loudness(mix, moment)), Gain(-4) / Peak(mix));
  Change(mix, [gain](double value) { return gain * value; });
  Write(mix, kClips + name + ".ogg");

  char line[120];
  std::snprintf(line, sizeof line, "%-34s %6.2f s   loud %5.1f   peak %5.1f", name.c_str(), seconds,
                Loudness(mix, moment), Decibels(Peak(mix)));
  return line;
}

}  // namespace

int main(int count, char** names) try {
  std::ifstream file(kRecipes);
  if (!file) throw std::runtime_error("run it in the project's own folder: there is no " + kRecipes);
  const Json book = Json::parse(file, nullptr, true, true);
  std::filesystem::create_directories(kClips);
  std::vector<std::string> wanted(names + 1, names + count);
  if (wanted.empty())
    for (const auto& [name, recipe] : book.at("sounds").items()) wanted.push_back(name);

  std::vector<std::future<std::string>> lines;
  for (const std::string& name : wanted)
    lines.push_back(std::async(std::launch::async, [&book, name] {
      try {
        return Render(name, book);
      } catch (const std::exception& error) {
        throw std::runtime_error(name + ": " + error.what());
      }
    }));
  for (std::future<std::string>& line : lines) std::puts(line.get().c_str());
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
