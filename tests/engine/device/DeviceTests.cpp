/*
 * Tests what the engine asks of the device: hashes and encryption, packing, files, settings,
 * answers that come in a later frame, and sound. Files go into temporary folders, answers are
 * fetched by calling OnPollDevices, and sound is judged by mixing it into buffers and measuring
 * the samples. Some tests change what the whole process shares, such as the clock, a file size
 * limit or SDL's environment variables. The clock and the limit are set back at the end, while
 * each Speakers test sets the driver it needs before it makes its Speakers.
 */
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <vorbis/vorbisenc.h>

#include <cmath>
#include <csignal>
#include <fstream>
#include <thread>

#include "Places.h"
#include "TempFolder.h"
#include "engine/Clock.h"
#include "engine/device/AudioSource.h"
#include "engine/device/Crypto.h"
#include "engine/device/Folder.h"
#include "engine/device/Gzip.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Outside.h"
#include "engine/device/Settings.h"
#include "engine/device/ShippedFiles.h"
#include "engine/scene/World.h"

namespace {

using namespace engine;

// Two digits make a byte, so "603d" becomes 0x60 and 0x3d. Text that doesn't start with a digit of
// base 16 makes stoi throw.
std::string FromHex(std::string_view text) {
    std::string bytes;
    for (size_t i = 0; i < text.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16));
    return bytes;
}

TEST(Crypto, MatchesPublishedVectors) {
    EXPECT_EQ(crypto::Hex(crypto::Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(crypto::Hex(crypto::Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    // Two rounds and 20 bytes, which are the 40 digits expected here.
    EXPECT_EQ(crypto::Hex(crypto::DeriveKey("password", "salt", 2, 20)), "ea600e44311f192490414fa62d3027f05da0c066");
    std::string key = FromHex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
    std::string iv = FromHex("000102030405060708090a0b0c0d0e0f"), plain = FromHex("6bc1bee22e409f96e93d7e117393172a");
    std::string cipher = crypto::Encrypt(plain, key, iv);
    EXPECT_EQ(crypto::Hex(cipher.substr(0, 16)), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
    EXPECT_EQ(crypto::Decrypt(cipher, key, iv), plain);
    // 17 bytes are no whole number of 16-byte blocks, and an empty text has no block at all; both
    // must throw rather than give back something short.
    EXPECT_THROW(crypto::Decrypt(cipher.substr(0, 17), key, iv), std::runtime_error);
    EXPECT_THROW(crypto::Decrypt("", key, iv), std::runtime_error);
}

TEST(Crypto, Base64TakesOnlyWhatItWrites) {
    // Lengths from 0 to 3 go through each case of padding: none, two signs and one.
    for (std::string bytes : {"", "f", "fo", "foo", "\xFF\xFE"})
        EXPECT_EQ(crypto::FromBase64(crypto::ToBase64(bytes)), bytes);
    EXPECT_EQ(crypto::ToBase64("fo"), "Zm8=");
    // Missing, surplus or early padding, blanks, a line break at the end and foreign signs are
    // each refused, not skipped.
    for (const char* text : {"Zm8", "Z===", "====", "Zg==Zg==", "Zm 9", "Zm9v\n", "Zm9*"})
        EXPECT_THROW(crypto::FromBase64(text), std::runtime_error) << text;
}

TEST(Gzip, RefusesWhatIsDamagedCutOrTooLarge) {
    std::string text;
    for (int i = 0; i < 20000; ++i) text += std::to_string(i);
    std::string packed = Gzip(text);
    EXPECT_LT(packed.size(), text.size() / 2);
    // The limit is inclusive: exactly the size passes, and one byte less throws below.
    EXPECT_EQ(Gunzip(packed, text.size()), text);
    // Two packed texts in a row unpack as one, and the limit holds for their sum.
    EXPECT_EQ(Gunzip(packed + packed, 2 * text.size()), text + text);
    EXPECT_EQ(Gunzip(Gzip("")), "");
    EXPECT_THROW(Gunzip(packed, text.size() - 1), std::runtime_error);
    EXPECT_THROW(Gunzip(packed.substr(0, packed.size() / 2)), std::runtime_error);
    // A single flipped bit in the middle must be noticed.
    packed[packed.size() / 2] ^= 1;
    EXPECT_THROW(Gunzip(packed), std::runtime_error);
    EXPECT_THROW(Gunzip("plain text"), std::runtime_error);
}

TEST(Folder, RefusesNamesThatLeaveIt) {
    TempFolder temp;
    Folder folder(temp.path / "inside");
    folder.CreateFolder("a/b");
    folder.Replace("a/b/file", "content");
    EXPECT_EQ(folder.Read("a/b/file"), "content");
    // The file really exists, so a name that leads there is refused for leaving the folder and not
    // for finding nothing.
    std::ofstream(temp.path / "outside") << "secret";
    // Some of these would lead to the file inside, such as "a//b/file", but are refused too, since
    // only the plain spelling is taken. Exists answers false where Read and Replace throw.
    for (const char* name :
         {"../outside", "a/../../outside", "/etc/passwd", "", "a//b/file", "./a/b/file", "a\\..\\b"}) {
        EXPECT_FALSE(folder.Exists(name)) << name;
        EXPECT_THROW(folder.Read(name), std::filesystem::filesystem_error) << name;
        EXPECT_THROW(folder.Replace(name, "x"), std::filesystem::filesystem_error) << name;
    }
}

TEST(Folder, WriteCutShortLeavesTheOldContent) {
    TempFolder temp;
    Folder folder(temp.path);
    folder.Replace("save", "old");
    rlimit normal{}, small{};
    getrlimit(RLIMIT_FSIZE, &normal);
    // Only the soft limit goes down to 1000 bytes. The hard one stays, so that the old limit can
    // be set again.
    small = {1000, normal.rlim_max};
    // Without this the signal would end the process; ignored, it lets the write fail with an
    // error.
    auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    EXPECT_THROW(folder.Replace("save", std::string(5000, 'x')), std::filesystem::filesystem_error);
    // Set back before the checks, since the limit and the signal hold for the whole process.
    setrlimit(RLIMIT_FSIZE, &normal);
    std::signal(SIGXFSZ, handler);
    EXPECT_EQ(folder.Read("save"), "old");
    // Only "save" may be in the folder, so the failed Replace has to clean up what it began.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(temp.path), {}), 1) << "nothing is left behind";
}

TEST(Settings, KeepTextsUnderAnyKey) {
    TempFolder temp;
    // Slashes, dots, a percent sign, other alphabets and no text at all: several of these can't
    // serve as file names as they stand.
    const std::string keys[] = {"error.log", "PlayerData42", "../up", "a/b", "", "Ключ %41"};
    {
        Settings settings{Folder(temp.path)};
        for (auto& key : keys) settings.Set(key, "value of " + key);
        settings.Set("A", "");
    }
    // A second object on the same folder, so the values come from the disk and not from the memory
    // of the first.
    Settings settings{Folder(temp.path)};
    EXPECT_EQ(settings.Get("A", "default"), "") << "an empty value is a value";
    for (auto& key : keys) EXPECT_EQ(settings.Get(key), "value of " + key);
    settings.Delete("a/b");
    // Deleting an unknown key is no error.
    settings.Delete("never there");
    EXPECT_FALSE(settings.Has("a/b"));
    EXPECT_EQ(settings.Get("a/b", "default"), "default");
}

TEST(Settings, TheLastTextSurvivesAKillAndAnOlderOneAPowerCut) {
    TempFolder temp;
    const auto place = temp.path / "settings";
    // Runs in a process of its own. It waits until the lasting file is there, sets one more value
    // and dies at once, so no destructor can save it: Set itself must have put it where it
    // survives.
    auto saveAndDie = [&] {
        Settings settings{Folder(temp.path)};
        for (int i = 0; i < 100; ++i) settings.Set("A", std::to_string(i));
        while (!std::filesystem::exists(place / "A.txt")) std::this_thread::yield();
        settings.Set("A", "last");
        raise(SIGKILL);
    };
    EXPECT_EXIT(saveAndDie(), testing::KilledBySignal(SIGKILL), "");
    EXPECT_EQ(Settings(Folder(temp.path)).Get("A"), "last");
    // Leftovers that are empty, cut short or oddly named must be passed over in favour of the good
    // file, and be cleared away.
    for (const char* damaged : {"", "0000", "00000000half of a te"}) {
        std::ofstream(place / "A.txt.7.latest") << damaged;
        std::ofstream(place / "strange.latest") << damaged;
        EXPECT_EQ(Settings(Folder(temp.path)).Get("A"), "last") << damaged;
    }
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(place), {}), 1) << "nothing is left behind";
}

// A folder in the place of a file can be neither read nor removed.
TEST(Settings, WhatCantBeReadIsntThere) {
    TempFolder temp;
    // The folder inside keeps these from being empty, so that a plain remove fails as well.
    for (const char* file : {"A.txt", "B.txt.1.latest"})
        std::filesystem::create_directories(temp.path / "settings" / file / "full");
    Settings settings{Folder(temp.path)};
    EXPECT_EQ(settings.Get("A", "default"), "default");
    // Can't remove what is there but must not throw, and a value set afterwards has to be readable
    // from this object.
    settings.Delete("A");
    settings.Set("A", "new");
    EXPECT_EQ(settings.Get("A"), "new");
}

TEST(Settings, AreRefusedWithAWordWhereTheyCantBeKept) {
    TempFolder temp;
    std::ofstream(temp.path / "settings") << "a file where a folder should be";
    EXPECT_THROW(Settings{Folder(temp.path)}, std::filesystem::filesystem_error);
}

TEST(ShippedFiles, AreReadInALaterFrame) {
    ShippedFiles files(std::filesystem::path(SourceDir()) / "content");
    std::vector<FileAnswer> answers;
    auto keep = [&](FileAnswer answer) { answers.push_back(std::move(answer)); };
    // The first answer asks for a second file from within its own callback, so reading must bear a
    // new request while it hands out answers.
    files.Read("sounds/effects/click.ogg", [&](FileAnswer answer) {
        keep(std::move(answer));
        files.Read("../CMakeLists.txt", keep);
    });
    // Nothing is told inside Read itself; the answers wait for OnPollDevices.
    EXPECT_TRUE(answers.empty());
    while (answers.size() < 2) OnPollDevices()();
    EXPECT_TRUE(answers[0].content.starts_with("OggS"));
    // A path out of the folder comes back as an answer with an error, not as an exception.
    EXPECT_FALSE(answers[1].ok);
    EXPECT_NE(answers[1].error, "");
}

TEST(Outside, TellsTheAdvertisingIdInTheNextFrame) {
    Outside outside(std::make_shared<StandIn>());
    outside.advertisingId = {"first", true, ""};
    std::string heard;
    const auto keep = [&](const std::string& id, bool, const std::string&) { heard += id; };
    outside.GetAdvertisingId([&](const std::string& id, bool tracking, const std::string& error) {
        keep(id, tracking, error);
        outside.GetAdvertisingId(keep);
    });
    // Changed after the first request, which still tells "first": the id is taken when it is asked
    // for.
    outside.advertisingId.id = " second";
    EXPECT_EQ(heard, "");
    OnPollDevices()();
    // The request made inside the callback has to wait for the next poll, or both ids would be
    // heard here.
    EXPECT_EQ(heard, "first");
    OnPollDevices()();
    EXPECT_EQ(heard, "first second");
}

TEST(OnlineStatus, TellsOfChangesOnly) {
    OnlineStatus status;
    // Gives a known start before anyone listens, so the first true in the list below is no change.
    status.Force(true);
    std::string heard;
    auto listening = status.OnChanged.Add([&](bool online) { heard += online ? "+" : "-"; });
    for (bool online : {true, false, false, true}) status.Force(online);
    EXPECT_EQ(heard, "-+");
}

std::shared_ptr<AudioClip> LoadClip(const char* name) {
    return std::make_shared<AudioClip>(
        name, Folder(SourceDir() + "/content/sounds/effects").Read(std::string(name) + ".ogg"));
}

TEST(AudioSource, RunsItsClipDownWithoutASoundCard) {
    World world;
    Clock& clock = Clock::Instance();
    // From here time moves only by Pass, so the positions can be told exactly.
    clock.TakeInHand();
    auto& source = World::Root().AddChild("source").Add<AudioSource>();
    source.Play();
    EXPECT_FALSE(source.IsPlaying()) << "it has no clip";
    source.SetClip(LoadClip("click"));
    float length = source.Clip()->Length();
    source.Play();
    clock.Pass(length * 0.9);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.Time(), length * 0.9f, 0.001f);
    // 0.9 and 0.2 lengths make 1.1, which is past the end of a clip that doesn't loop.
    clock.Pass(length * 0.2);
    EXPECT_FALSE(source.IsPlaying());
    source.SetLoop(true);
    source.SetPitch(2);
    source.Play();
    clock.Pass(length * 1.2);
    // At pitch 2, 1.2 lengths of time play 2.4 lengths of the clip: two full rounds and 0.4 of the
    // third.
    EXPECT_NEAR(source.Time(), length * 0.4f, 0.001f);
    source.object.SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    // The clock is shared, so it goes back to real time for the tests that follow.
    clock.FollowReal();
}

// How many seconds a voice sounds, and how loud it gets.
std::pair<double, float> Listen(Voice& voice, double atMost) {
    // 441 stereo frames are a hundredth of a second at 44100, the step by which the loop counts.
    std::vector<float> stereo(2 * 441);
    float loudest = 0;
    for (double seconds = 0;; seconds += 0.01) {
        // Cleared each time, so that the peak comes from this step's sound alone.
        std::fill(stereo.begin(), stereo.end(), 0.f);
        bool goesOn = voice.Mix(stereo.data(), 441);
        for (float sample : stereo) loudest = std::max(loudest, std::abs(sample));
        // A looped voice doesn't end by itself, so atMost ends the listening.
        if (!goesOn || seconds > atMost) return {seconds, loudest};
    }
}

TEST(Voice, LastsAsItsPitchAndLoopSay) {
    auto clip = LoadClip("click");
    double length = clip->Length();
    Voice plain(clip, 1, 1, false), quick(clip, 0.5f, 2, false), looped(clip, 1, 1, true);
    auto [plainTime, plainPeak] = Listen(plain, 100);
    auto [quickTime, quickPeak] = Listen(quick, 100);
    // The tolerance is two steps of Listen.
    EXPECT_NEAR(plainTime, length, 0.02);
    EXPECT_NEAR(quickTime, length / 2, 0.02);
    EXPECT_GT(plainPeak, 0.05f);
    EXPECT_NEAR(quickPeak, plainPeak / 2, plainPeak / 10);
    EXPECT_GT(Listen(looped, length * 3).first, length * 3);
    EXPECT_THROW(AudioClip("x", "RIFF....WAVE"), std::runtime_error);
}

// Half a second of a tone.
std::string Tone(int channels) {
    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state encoder;
    vorbis_block block;
    ogg_stream_state stream;
    ogg_packet packets[3];
    ogg_page page;
    std::string file;
    auto write = [&] {
        file.append(reinterpret_cast<char*>(page.header), static_cast<size_t>(page.header_len));
        file.append(reinterpret_cast<char*>(page.body), static_cast<size_t>(page.body_len));
    };
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, channels, 44100, 0.1f);
    vorbis_comment_init(&comment);
    vorbis_analysis_init(&encoder, &info);
    vorbis_block_init(&encoder, &block);
    // The number of channels serves as the serial number, so Tone(2) and Tone(1) differ in it and
    // can be joined into one file.
    ogg_stream_init(&stream, channels);
    vorbis_analysis_headerout(&encoder, &comment, &packets[0], &packets[1], &packets[2]);
    // The three headers are flushed before any sound, because the sound has to begin on a new
    // page.
    for (ogg_packet& packet : packets) ogg_stream_packetin(&stream, &packet);
    while (ogg_stream_flush(&stream, &page)) write();
    constexpr int Count = 22050;
    float** samples = vorbis_analysis_buffer(&encoder, Count);
    for (int channel = 0; channel < channels; ++channel)
        for (int i = 0; i < Count; ++i) samples[channel][i] = std::sin(static_cast<float>(i) / 20) / 2;
    for (int count : {Count, 0}) {  // none: the end
        // The first round hands over the samples. The second hands over zero, which makes the
        // encoder give out what it still holds and mark the end.
        vorbis_analysis_wrote(&encoder, count);
        while (vorbis_analysis_blockout(&encoder, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&encoder, &packets[0])) ogg_stream_packetin(&stream, &packets[0]);
        }
    }
    while (ogg_stream_flush(&stream, &page)) write();
    // The block goes before the encoder it belongs to, and the info last, as the encoder refers to
    // it.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

// A damaged file may go on with fewer channels than it began with.
TEST(Voice, PlaysEachPartWithItsOwnChannels) {
    // Half a second in stereo and half in mono, so the limit of 5 seconds lets Listen hear both to
    // the end.
    Voice voice(std::make_shared<AudioClip>("parts", Tone(2) + Tone(1)), 1, 1, false);
    EXPECT_NEAR(Listen(voice, 5).second, 0.5f, 0.1f);
}

TEST(Voice, GlidesToAnotherVolumeAndToItsEnd) {
    Voice voice(std::make_shared<AudioClip>("tone", Tone(1)), 0, 1, false);
    // 20000 frames stay below the 22050 of the tone, so the voice ends by being stopped and not by
    // running out.
    std::vector<float> stereo(2 * 20000);
    voice.volume = 0.5f;
    EXPECT_TRUE(voice.Mix(&stereo[0], 10000));
    // Samples 18000 to 20000 are the last 1000 frames of this part, when the glide from 0 is over:
    // 0.5 of the volume times the tone's 0.5.
    EXPECT_NEAR(*std::max_element(&stereo[18000], &stereo[20000]), 0.25f, 0.01f);
    voice.volume = 1;
    EXPECT_TRUE(voice.Mix(&stereo[20000], 8000));
    EXPECT_NEAR(*std::max_element(&stereo[34000], &stereo[36000]), 0.5f, 0.02f);
    voice.stopped = true;
    // The last 2000 frames hold the fade to silence, after which Mix says that the voice is done.
    EXPECT_FALSE(voice.Mix(&stereo[36000], 2000));
    float step = 0;
    // Two samples back is the same channel. A jump in volume would show as a step larger than the
    // tone's own.
    for (size_t i = 2; i < stereo.size(); ++i) step = std::max(step, std::abs(stereo[i] - stereo[i - 2]));
    EXPECT_LT(step, 0.03f) << "the tone itself has 0.025";
}

TEST(Speakers, SoftenWhatIsTooLoudTogether) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Speakers speakers;
    auto clip = std::make_shared<AudioClip>("tone", Tone(1));
    // Four voices with a peak of 0.5 in step add up to 2, far above the 0.95 expected below.
    for (int i = 0; i < 4; ++i) speakers.Play(std::make_shared<Voice>(clip, 1, 1, true));
    std::vector<float> second(2 * Speakers::Rate);
    speakers.Mix(second.data(), Speakers::Rate);
    const float peak = std::ranges::max(second);
    EXPECT_NEAR(peak, 0.95f, 0.01f);
    const auto high = std::ranges::count_if(second, [&](float sample) { return sample > 0.9f * peak; });
    // A sine spends acos(0.9) / pi, about 0.14, of its time above nine tenths of its peak. Cut off
    // flat at 0.95, this sum would spend about 0.36 there.
    EXPECT_NEAR(static_cast<double>(high) / static_cast<double>(second.size()), 0.14, 0.02) << "a sine still";
}

TEST(Speakers, PlayInRealTimeAndLetGoOfWhatHasEnded) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Speakers speakers;
    auto clip = LoadClip("click");
    auto voice = std::make_shared<Voice>(clip, 1, 1, false), stopped = std::make_shared<Voice>(clip, 1, 1, true);
    auto start = std::chrono::steady_clock::now();
    speakers.Play(voice);
    speakers.Play(stopped);
    // This voice loops, so only the flag can make the Speakers let go of it.
    stopped->stopped = true;
    while (voice.use_count() + stopped.use_count() > 2) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    std::chrono::duration<float> passed = std::chrono::steady_clock::now() - start;
    // Had the clip been run through as fast as possible, this would be far shorter.
    EXPECT_GT(passed.count(), clip->Length() / 2);
}

// As in a game that is made anew for another language.
TEST(Speakers, PlayAlsoIfTheLastCardTakesLongToClose) {
    const TempFolder temp;
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", (temp.path / "sound").c_str(), 1);  // Debian 13's SDL refuses /dev/null
    // Each buffer takes 700 milliseconds, so closing the card takes long too.
    setenv("SDL_DISKAUDIODELAY", "700", 1);
    auto last = std::make_unique<Speakers>();
    std::this_thread::sleep_for(std::chrono::milliseconds(100));  // its card opens
    // The next Speakers are made straight after this one, while its card may still be closing.
    last.reset();
    Speakers speakers;
    auto voice = std::make_shared<Voice>(LoadClip("click"), 1, 1, true);
    speakers.Play(voice);
    voice->stopped = true;
    // Waits up to ten seconds. The voice is stopped, so the first mixing for the card lets go of
    // it.
    for (int i = 0; i < 1000 && voice.use_count() > 1; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(voice.use_count(), 1) << "the new card asks for it";
}

TEST(Speakers, AreSilentOnlyWhileTheyAreMuted) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Speakers speakers;
    speakers.Play(std::make_shared<Voice>(LoadClip("click"), 1, 1, true));
    // Muted in the middle and not at the end, to see that the sound comes back.
    for (const bool isMuted : {false, true, false}) {
        speakers.isMuted = isMuted;
        std::vector<float> second(2 * Speakers::Rate);
        speakers.Mix(second.data(), Speakers::Rate / 10);  // it glides
        // Writes over the tenth of a second in which the volume was still moving, so that only the
        // settled state is judged.
        speakers.Mix(second.data(), Speakers::Rate);
        EXPECT_EQ(std::ranges::count(second, 0.f) == std::ssize(second), isMuted);
    }
}

}  // namespace
