using System.Numerics;
using Raylib_cs;
using SkiaSharp;
using static Raylib_cs.Raylib;

namespace Kestro.Engine;

/// <summary>
/// Tells the game what mouse, fingers and keys have done. The window library keeps only the latest state, so it is asked several times
/// a frame and every change is reported: a tap that begins and ends within one frame still counts.
/// </summary>
sealed class WindowInput(GameLoop game, GameWindow window)
{
    static readonly Key[] Keys = Enum.GetValues<Key>();

    readonly HashSet<Key> keysDown = [];
    readonly Dictionary<int, SKPoint> fingersDown = [];
    readonly QuickClicks quickClicks = new();

    /// <summary>To be called once after each poll: wheel and repeated keys stand there until the next.</summary>
    public void Report()
    {
        if (GetTouchPointCount() > 0) ReportTouches();
        else ReportMouse();
        if (GetMouseWheelMove() is var notches and not 0) game.Input.Wheel(ToStage(GetMousePosition()), notches);
        foreach (var key in Keys)
        {
            bool down = IsKeyDown((KeyboardKey)key);
            if (down && keysDown.Add(key)) Press(key);
            else if (!down && keysDown.Remove(key)) game.Input.KeyUp(key);
            else if (down && IsKeyPressedRepeat((KeyboardKey)key)) game.Input.KeyRepeat(key);
        }
        for (int code = GetKeyPressed(); code != 0; code = GetKeyPressed()) ReportShort((Key)code);
        for (int letter = GetCharPressed(); letter != 0; letter = GetCharPressed()) game.Input.Type(char.ConvertFromUtf32(letter));
    }

    /// <summary>A key that has come and gone between two polls is up again by now; only the list of presses tells of it.</summary>
    void ReportShort(Key key)
    {
        if (keysDown.Contains(key) || !Keys.Contains(key)) return;
        Press(key);
        game.Input.KeyUp(key);
    }

    void Press(Key key)
    {
        if (key == Key.F11) window.FillsScreen = !window.FillsScreen;
        game.Input.KeyDown(key);
    }

    void ReportMouse()
    {
        bool down = IsMouseButtonDown(MouseButton.Left);
        if (quickClicks.Find(down) && IsCursorOnScreen()) ReportFinger(0, true, GetMousePosition());
        ReportFinger(0, down, GetMousePosition());
    }

    public void Close() => quickClicks.Close();

    void ReportTouches()
    {
        int count = GetTouchPointCount();
        for (int i = 0; i < count; i++) ReportFinger(GetTouchPointId(i), true, GetTouchPosition(i));
        if (fingersDown.Count <= count) return;
        foreach (int id in fingersDown.Keys.ToArray())
            if (!Enumerable.Range(0, count).Any(i => GetTouchPointId(i) == id)) ReportFinger(id, false, default);
    }

    void ReportFinger(int id, bool down, Vector2 point)
    {
        bool wasDown = fingersDown.TryGetValue(id, out var last);
        if (!down && !wasDown) return;
        var at = point == default ? last : ToStage(point);
        if (!down)
        {
            game.Input.Release(id, at);
            fingersDown.Remove(id);
            return;
        }
        if (!wasDown) game.Input.Press(id, at);
        else if (at != last) game.Input.Move(id, at);
        fingersDown[id] = at;
    }

    /// <summary>The window library counts in points: on a Mac each can have several pixels.</summary>
    SKPoint ToStage(Vector2 point)
    {
        var pixels = point * GetRenderWidth() / Math.Max(1, GetScreenWidth());
        return game.Stage.FromPixels(pixels.X, pixels.Y);
    }
}
