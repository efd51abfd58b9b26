/*
 * Walks the selection to a control by arrow keys, pressing first along the axis with the greater
 * distance and trying the other only if that moved nothing.
 */
namespace Duskwharf.Tests.Detective;

internal static class Steering
{
    extension(HeadlessSession e)
    {
        /// <summary>Moves the selection to a control with the arrows, as the eye would choose them.</summary>
        public HeadlessSession Steer(SceneObject goal)
        {
            for (var steps = 0; Selection.Current != goal; steps++)
            {
                // After thirty rounds the test fails, so arrows that lead in a circle cannot keep
                // it running for ever.
                Assert.True(steps < 30, $"The keys do not reach {goal}, but stay at {Selection.Current}.");
                var before = Selection.Current!;
                var way = goal.Rect.Bounds.Center - before.Rect.Bounds.Center;
                var (sideways, upright) = (way.X < 0 ? "left" : "right", way.Y < 0 ? "down" : "up");
                foreach (var key in (string[])(Math.Abs(way.X) > Math.Abs(way.Y) ? [sideways, upright] : [upright, sideways]))
                {
                    if (Selection.Current == before)
                        e.Press(key).RunSeconds(0.1);
                }
            }
            return e;
        }
    }
}
